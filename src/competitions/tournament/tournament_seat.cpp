/*
 * Switches a place on the bracket between empty, filled, lost and won by toggling and fading its
 * images. Clear hides the marks of an earlier result, while Show changes only the player's
 * details, so a reused seat has to go through Clear first.
 */
#include "competitions/tournament/tournament_seat.h"

#include "engine/component_type.h"
#include "engine/tween.h"
#include "play/board/seat_look.h"

namespace game {
namespace {

const Components<TournamentSeat> components;

constexpr float kEmptyRim = 0.35f;

void Appear(Image& image, float seconds) {
  image.Owner().SetActive(true);
  // With zero seconds the image is there at full alpha at once; otherwise it starts transparent
  // and fades in.
  image.SetAlpha(seconds > 0 ? 0 : 1);
  Fade(image, 1, seconds);
}

}  // namespace

void TournamentSeat::Clear(bool isSearching) {
  isFilled_ = false;
  playerName->SetTag("SEARCHING");
  nameBase->SetActive(isSearching);
  roller->SetActive(isSearching);
  photo->SetDefaultAvatar();
  picture->SetSprite("Sprites/lobby/seat_empty");
  overlay->Owner().SetActive(false);
  crown->Owner().SetActive(false);
  // A searching seat has no rim. An empty one that isn't searching gets a faint rim of 0.35, until
  // PopIn or MarkWon makes it full.
  rim->SetAlpha(isSearching ? 0 : kEmptyRim);
  mark->Owner().SetActive(!isSearching);
}

void TournamentSeat::Show(const TournamentPlayerProfileInfo& player) {
  isFilled_ = true;
  playerName->SetLangText(player.name);
  nameBase->SetActive(true);
  roller->SetActive(false);
  picture->SetSprite("Sprites/avatars/guest");
  photo->SetAvatarId(player.avatarID, player.profilePicURL);
}

void TournamentSeat::MarkLost(float seconds) { Appear(*overlay, seconds); }

void TournamentSeat::MarkWon(float seconds) {
  Appear(*crown, seconds);
  Appear(*rim, seconds);
}

void TournamentSeat::PopIn(float seconds) {
  rim->SetAlpha(1);
  holder->SetScale(seconds > 0 ? 0 : 1);
  ScaleTo(*holder, 1, seconds);
}

void TournamentSeat::SetColor(int seat) {
  rim->SetSprite("Sprites/competitions/seat_" + std::string(kSeatColors[seat & 3]));
  mark->SetSprite(SeatSprite("mark", seat));
}

void TournamentSeat::OnClick() {
  if (onClick) onClick();
}

}  // namespace game
