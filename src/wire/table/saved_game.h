/*
 * Holds a resumable offline game as one flat record: two indexes, the configuration, four players
 * and four tokens for each of them. Players and tokens are separate text members rather than
 * nested lists. No Message alias is made for it, unlike the records that travel.
 */
#pragma once

#include "wire/record.h"

namespace wire {

// An offline game that can be resumed. It is stored under the names of its members, not their keys.
struct SaveOfflineConfig {
  // Member names are part of the stored format: renaming one means that games saved earlier no
  // longer match it.
  int32_t m_selfIndex = 0;
  Text m_gameConfig;  // JSON text, like the players and tokens
  int32_t m_activeIndex = 0;
  Text m_player1;
  // The first digit is the player and the second the token, both counted from 1: m_token23 is the
  // third token of player 2.
  Text m_token11;
  Text m_token12;
  Text m_token13;
  Text m_token14;
  Text m_player2;
  Text m_token21;
  Text m_token22;
  Text m_token23;
  Text m_token24;
  Text m_player3;
  Text m_token31;
  Text m_token32;
  Text m_token33;
  Text m_token34;
  Text m_player4;
  Text m_token41;
  Text m_token42;
  Text m_token43;
  Text m_token44;

  // Keys repeat the digits of the members, so m_token41 pairs with TK41. Keep each pair in step
  // when editing this list.
  template <class T>
  static constexpr auto wire = Fields(
      Field<&T::m_selfIndex>("SI"),
      Field<&T::m_gameConfig>("CF"),
      Field<&T::m_activeIndex>("AI"),
      Field<&T::m_player1>("PL1"),
      Field<&T::m_token11>("TK11"),
      Field<&T::m_token12>("TK12"),
      Field<&T::m_token13>("TK13"),
      Field<&T::m_token14>("TK14"),
      Field<&T::m_player2>("PL2"),
      Field<&T::m_token21>("TK21"),
      Field<&T::m_token22>("TK22"),
      Field<&T::m_token23>("TK23"),
      Field<&T::m_token24>("TK24"),
      Field<&T::m_player3>("PL3"),
      Field<&T::m_token31>("TK31"),
      Field<&T::m_token32>("TK32"),
      Field<&T::m_token33>("TK33"),
      Field<&T::m_token34>("TK34"),
      Field<&T::m_player4>("PL4"),
      Field<&T::m_token41>("TK41"),
      Field<&T::m_token42>("TK42"),
      Field<&T::m_token43>("TK43"),
      Field<&T::m_token44>("TK44"));
};

using SavedGameRecords = Records<SaveOfflineConfig>;

}  // namespace wire
