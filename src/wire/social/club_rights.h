#pragma once

#include "wire/social/membership.h"

namespace wire {

// What members of a club may do to each other. The game shows what this table allows, and the
// server holds every request against it.
enum class ClubAct { Remove,
                     Promote,
                     Demote };

enum class ClubRight {
  No,
  Yes,
  IsLowest,  // nobody stands below a member
};

namespace club_rights {

using enum ClubRight;

// By the act, then by who acts; the columns are a leader, a co-leader and a member as the other.
inline constexpr ClubRight kTable[3][3][3] = {
    {{No, Yes, Yes}, {No, No, Yes}, {No, No, No}},              // Remove
    {{No, Yes, Yes}, {No, No, Yes}, {No, No, No}},              // Promote
    {{No, Yes, IsLowest}, {No, Yes, IsLowest}, {No, No, No}}};  // Demote

}  // namespace club_rights

constexpr ClubRight RightTo(ClubAct act, ClubMemDesignation who, ClubMemDesignation whom) {
  bool isKnown = who >= ClubMemDesignation::LEADER && who <= ClubMemDesignation::MEMBER &&
                 whom >= ClubMemDesignation::LEADER && whom <= ClubMemDesignation::MEMBER;
  return isKnown ? club_rights::kTable[int(act)][int(who)][int(whom)] : ClubRight::No;
}

// Leads the club, also beside the leader: invites players, and decides who may join.
constexpr bool IsLeading(ClubMemDesignation who) {
  return who == ClubMemDesignation::LEADER || who == ClubMemDesignation::COLEADER;
}

inline constexpr int kMostCoLeaders = 2;

}  // namespace wire
