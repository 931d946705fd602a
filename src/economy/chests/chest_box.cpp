#include "economy/chests/chest_box.h"

#include <algorithm>
#include <cmath>

#include "account/config_manager.h"
#include "account/user_manager.h"
#include "economy/chests/belongings.h"
#include "economy/chests/token_chest.h"
#include "economy/chests/way_out.h"
#include "engine/component_type.h"
#include "foundation/audio_manager.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/number_formatter.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/modals.h"
#include "net/network.h"
#include "table/game_manager.h"
#include "wire/economy/dice_cards.h"

namespace game {
namespace {

const Components<ChestBox> components;

using wire::ChestType;
using wire::GameCurrencyType;

constexpr float kOpensByItself = 1.5f;
constexpr float kAnswerSeconds = 4;
constexpr float kNewsSeconds = 2.5f;
// The row of those that have been looked at.
constexpr float kAsideHeight = 338, kAsideWidth = 740, kAsideStep = 88, kAsideScale = 0.3f;

std::string TournamentChest() {
  const GameManager& games = The<GameManager>();
  int rank = games.Bracket().selfRank;
  if (rank != 1) return rank == 2 ? "chests/metal" : "chests/wood";
  return WinnersChest(games.gameConfiguration ? games.gameConfiguration->roomCost : 0);
}

std::string PictureOf(ChestType type) {
  switch (type) {
    case ChestType::KillChest:
      return "chests/chest_1";
    case ChestType::GoalChest:
      return "chests/chest_2";
    case ChestType::TournamentChest:
      return TournamentChest();
    case ChestType::SpecialEventChest:
      return "chests/royal";
    case ChestType::VaultChest:
      return "chests/chest_5";
    case ChestType::NewbieRedChest:
      return "chests/chest_6";
    case ChestType::NewbieBlueChest:
      return "chests/chest_7";
    case ChestType::NewbiePurpleChest:
      return "chests/chest_8";
    default:
      return "chests/wood";
  }
}

int Rank(const wire::ChestRewardData& reward) {
  switch (reward.type) {
    case GameCurrencyType::Gold:
      return 0;
    case GameCurrencyType::Gem:
      return 1;
    case GameCurrencyType::ChestAd:
      return 3;
    default:
      return 2;
  }
}

}  // namespace

void SortRewards(ChestBox::Rewards& rewards) { std::ranges::stable_sort(rewards, {}, Rank); }

CardLayout CardLayout::For(int count) {
  bool many = count >= 9;
  float step = many ? 158 : 195, row = many ? 107.5f : 132.5f;
  int first = count < 5 ? count : (count + 1) / 2;
  // After a film there can be more than a row has room for.
  float fit = std::min(1.0f, kDesignSize.x / (float(first) * step));
  step *= fit;
  row *= fit;
  CardLayout layout{.scale = (many ? 0.65f : 0.8f) * fit};
  for (int i = 0; i < count; ++i) {
    bool isFirst = i < first;
    int place = isFirst ? i : i - first, length = isFirst ? first : count - first;
    float y = count < 5 ? 0 : isFirst ? row : -row;
    layout.places.push_back({(float(place) - float(length - 1) / 2) * step, y});
  }
  return layout;
}

// --- Opening ---

void ChestBox::OnCreated() {
  ListenWhileShown("open-chest", this, &ChestBox::OnOpenChest);
  ListenWhileShown("chest-ad-reward", this, &ChestBox::OnChestAdReward);
  ListenWhileShown("completed-dice-available", this, &ChestBox::OnCompletedDice);
  ListenWhileShown("complete-dice-ack", this, &ChestBox::OnDiceComplete);
  chest->cardOut = [this] { RevealCard(); };
}

void ChestBox::Initialize(ChestType chestType, const Rewards& chestRewards, int roomCost) {
  ClearCards();
  chestType_ = chestType;
  given_ = chestRewards;
  pending_ = {};
  posters_ = {};
  revealed_ = 0;
  phase_ = Phase::kShut;
  hasCompletedDice_ = false;
  ad_.Forget();
  claim_.End();

  for (Object* hidden : {tapToOpen.get(), youGot.get(), adRewardContainer.get(), spinner.get(),
                         lobbyBtn.get(), openNextBtn.get(), diceCollectionBtn.get(), poster.get(),
                         allCardCollected.get(), cardLight.get(), cheer.get()}) {
    hidden->SetActive(false);
  }
  stage->SetActive(true);
  cardPlace->SetActive(true);
  stage->SetScale(1);
  stage->SetLocalPosition({0, 0});
  shade->SetAlpha(0.75f);
  Fade(*shade, 0.2f, 0.6f).SetDelay(0.35f);
  chestBtn->Owner().SetActive(true);
  lobbyText->SetTag(chestType == ChestType::VaultChest ? "BACK" : "LOBBY");
  std::string own = "chests/chest_" + std::to_string(roomCost);
  chest->StartFall(FindSprite("Sprites/" + own) ? own : PictureOf(chestType));
  PlaySound("mystery");
  Later(kOpensByItself, [this] {
    if (phase_ == Phase::kShut && chest->IsTapable()) Advance(false);
  });
}

void ChestBox::OnChestOpen() {
  if (!chest->IsTapable()) return;
  Click();
  Advance(true);
}

// The next step, by a tap or by what replaces one.
void ChestBox::Advance(bool byTap) {
  if (phase_ == Phase::kShut) return StartOpening(byTap);
  if (phase_ == Phase::kAsking || phase_ == Phase::kWaitingForDices) return;
  if (poster->IsActive()) return ShowNextPoster();
  if (!pending_.empty() && !chest->IsOpen()) return chest->Hurry();
  if (turn_.IsActive()) turn_.Complete();
  // That may have been the card of an advertisement.
  if (adRewardContainer->IsActive()) return;
  if (revealed_ < pending_.size()) {
    tapToOpen->SetActive(false);
    PutAside();
    return chest->PlayRevealAgain();
  }
  if (phase_ == Phase::kCards) FinishCards();
}

void ChestBox::StartOpening(bool isFast) {
  bool isKnown = !given_.empty();
  if (!isKnown && modals::CanShowNetworkError(true)) return OnClickLobbyBtn();
  phase_ = Phase::kAsking;
  chest->StartPreReveal(isFast);
  float seconds = isFast ? 0.3f : 1.1f;
  Fade(*shade, 0.66f, seconds);
  ZoomTo(1.25f, seconds);
  isKnown ? TakeRewards(given_) : AskForRewards();
}

// Everybody leans forward, and back. The stage stays where it stands.
void ChestBox::ZoomTo(float size, float seconds) {
  constexpr float kStageHeight = -300;
  Ease ease = size > 1 ? Ease::kInOutSine : Ease::kOutBack;
  ScaleTo(*stage, size, seconds).SetEase(ease);
  MoveLocalY(*stage, kStageHeight * (1 - size), seconds).SetEase(ease);
}

void ChestBox::AskForRewards() {
  claim_.Begin([this] {
    const UserData& user = CurrentUser();
    if (chestType_ == ChestType::GoalChest) {
      Network::Send("us", "OGC", wire::Text());
    } else {
      wire::OpenChest request;
      request.chestId = user.chestData.ChestID;
      request.type = chestType_;
      request.level = The<ConfigManager>().GetLevelForXp(user.xp);
      Network::Send("us", "OC", request);
    }
    return [this, full = FullChests(chestType_), before = Belongings::Of(user)] {
      bool isOpened = FullChests(chestType_) != full;
      if (isOpened) TakeRewards(Belongings::Of(CurrentUser()).Since(before));
      return isOpened;
    };
  });
  Later(kAnswerSeconds, [this] {
    if (phase_ == Phase::kAsking) lobbyBtn->SetActive(true);
  });
}

void ChestBox::OnOpenChest(const EventChestData& answer) {
  if (phase_ != Phase::kAsking) return;
  if (answer.errorCode == 0 && answer.chestRewards) return TakeRewards(*answer.chestRewards);
  FloatMessage("ERROR_GENERIC");
  lobbyBtn->SetActive(true);
}

void ChestBox::TakeRewards(Rewards rewards) {
  claim_.End();
  lobbyBtn->SetActive(false);
  SortRewards(rewards);
  pending_ = std::move(rewards);
  phase_ = Phase::kCards;
  if (pending_.empty()) return LayOutCards();
  chest->SetRewardReady();
}

// A card comes out face down, and turns over.
void ChestBox::RevealCard() {
  if (revealed_ >= pending_.size()) return;
  const wire::ChestRewardData& reward = pending_[revealed_++];
  bool isAd = reward.type == GameCurrencyType::ChestAd;
  RewardCard& card = *Instantiate(chestCardPrefab, cardPlace.get()).Get<RewardCard>();
  card.Show(reward);
  card.ShowBack(true);
  lastCard_ = card;
  if (!isAd) cards_.push_back(card);
  bool isFast = chest->IsFast();
  float rise = isFast ? 0.24f : 0.42f, turn = isFast ? 0.07f : 0.11f;
  float lean = revealed_ % 2 ? 3.0f : -3.0f;
  Object& object = card.Owner();
  object.SetPosition(chest->Owner().Position());
  object.SetScale(0.2f);
  object.SetRotation(-8 * lean);
  Fade(*shade, 0, 0.3f);
  ZoomTo(1, 0.4f);
  RotateTo(*rays, rays->Rotation() + 16, 1, true).SetEase(Ease::kOutCubic);

  Sequence way;
  way.Append(MoveLocal(object, {0, 0}, rise).SetEase(Ease::kOutBack));
  way.Join(ScaleTo(object, 1.5f, rise).SetEase(Ease::kOutCubic));
  way.Join(RotateTo(object, lean, rise));
  // Dice are what everybody hopes for.
  if (reward.type == GameCurrencyType::ItemDice && !isFast) {
    way.Append(PunchRotation(object, 5, 0.4f, 8));
  }
  way.Append(ScaleTo(object, {0, 1.62f}, turn).SetEase(Ease::kInSine));
  way.Call([this, &card] {
    card.ShowBack(false);
    PlaySound("card_found");
    cardLight->SetActive(true);
    cardLight->SetScale(0.3f);
    ScaleTo(*cardLight, 1, 0.4f).SetEase(Ease::kOutBack);
    cardStars->Play();
  });
  way.Append(ScaleTo(object, 1.6f, 2.5f * turn).SetEase(Ease::kOutBack));
  way.OnComplete([this, isAd] { OnCardShown(isAd); });
  turn_ = way;
}

void ChestBox::OnCardShown(bool isAd) {
  adRewardContainer->SetActive(isAd);
  chestBtn->Owner().SetActive(!isAd);
  int left = int(pending_.size() - revealed_);
  tapToOpen->SetActive(!isAd);
  tapText->SetTag(left > 0 ? "TAP_NEXT_CARD" : "TAP_TO_GO_ON");
  cardCount->UpdateCount(left);
}

// The last card goes to the others; that of an advertisement is done with.
void ChestBox::PutAside() {
  if (!lastCard_) return;
  Object& card = std::exchange(lastCard_, {})->Owner();
  cardLight->SetActive(false);
  if (cards_.empty() || &cards_.back()->Owner() != &card) return card.Destroy();
  float step = std::min(kAsideStep, kAsideWidth / float(pending_.size()));
  float x = (float(cards_.size()) - float(pending_.size() + 1) / 2) * step;
  constexpr float kSeconds = 0.3f;
  MoveLocal(card, {x, kAsideHeight}, kSeconds);
  ScaleTo(card, kAsideScale, kSeconds);
  RotateTo(card, 0, kSeconds);
}

// --- An advertisement for more cards ---

void ChestBox::OnClickAdAccept() {
  adRewardContainer->SetActive(false);
  spinner->SetActive(true);
  ad_.Ask([this](AdEnd end) {
    if (end != AdEnd::kEarned) return GoOnWithoutAd();
    claim_.Begin([this] {
      Network::Send("us", "CAR", chestType_);
      return [this, before = Belongings::Of(CurrentUser())] {
        return TakeMore(Belongings::Of(CurrentUser()).Since(before));
      };
    });
  });
}

void ChestBox::OnClickAdReject() { GoOnWithoutAd(); }

void ChestBox::GoOnWithoutAd() {
  adRewardContainer->SetActive(false);
  spinner->SetActive(false);
  chestBtn->Owner().SetActive(true);
  Advance(false);
}

bool ChestBox::TakeMore(const Rewards& rewards) {
  if (rewards.empty()) return false;
  pending_.insert(pending_.end(), rewards.begin(), rewards.end());
  GoOnWithoutAd();
  return true;
}

void ChestBox::OnChestAdReward(const EventChestData& answer) {
  claim_.End();
  if (answer.errorCode != 0) FloatMessage("ERROR_OCCURED");
  bool hasMore = answer.errorCode == 0 && answer.chestRewards && TakeMore(*answer.chestRewards);
  if (!hasMore) GoOnWithoutAd();
}

// --- The end ---

void ChestBox::FinishCards() {
  if (!hasCompletedDice_ || !posters_.empty()) return ShowNextPoster();
  phase_ = Phase::kWaitingForDices;
  tapToOpen->SetActive(false);
  spinner->SetActive(true);
  Later(kAnswerSeconds, [this] {
    if (phase_ == Phase::kWaitingForDices) ShowNextPoster();
  });
}

void ChestBox::OnDiceComplete(const EventDataDiceComplete& dices) {
  for (const auto& id : dices.completedDiceIds) posters_.push_back({id, true});
  for (const auto& id : dices.unlockedDiceIds) posters_.push_back({id, false});
  clubPoints_ = dices.clubPoints;
  if (phase_ == Phase::kWaitingForDices) ShowNextPoster();
}

void ChestBox::ShowNextPoster() {
  phase_ = Phase::kCards;
  spinner->SetActive(false);
  if (posters_.empty()) return LayOutCards();
  Poster next = posters_.front();
  posters_.erase(posters_.begin());
  const wire::NewDice& dice = The<ConfigManager>().GetDiceCollectionInfo(next.diceId);
  PutAside();
  stage->SetActive(false);
  cardPlace->SetActive(false);
  tapToOpen->SetActive(false);
  poster->SetActive(true);
  if (Sprite face = DiceFace(next.diceId)) posterIcon->SetSprite(face);
  posterTitle->SetTag(next.isCompleted ? "DICE_COMPLETE" : "DICE_UNLOCKED");
  posterName->SetTag(dice.diceName);
  posterRewards->SetActive(next.isCompleted);
  goldCount->SetText(NumberFormatter::ToSimpleK(dice.coins));
  gemCount->SetText(NumberFormatter::ToSimpleK(dice.gems));
  cpCount->SetText(NumberFormatter::ToSimpleK(clubPoints_ == 0 ? 0 : dice.clubPoints));
  posterIcon->Owner().SetScale(0.2f);
  ScaleTo(posterIcon->Owner(), 1, 0.5f).SetEase(Ease::kOutBack);
  PlaySound("new_level");
  if (next.isCompleted) return;
  // Nothing was won with it: it goes by itself.
  Later(kNewsSeconds, [this, left = posters_.size()] {
    if (poster->IsActive() && posters_.size() == left) ShowNextPoster();
  });
}

void ChestBox::LayOutCards() {
  constexpr float kStep = 0.06f, kSeconds = 0.4f;
  phase_ = Phase::kLaidOut;
  PutAside();
  PlaySound("arrange_cards");
  poster->SetActive(false);
  stage->SetActive(true);
  cardPlace->SetActive(true);
  tapToOpen->SetActive(false);
  adRewardContainer->SetActive(false);
  allCardCollected->SetActive(true);
  chest->CloseChest();
  ScaleTo(*stage, 0.8f, kSeconds);
  MoveLocalY(*stage, -80, kSeconds);
  CardLayout layout = CardLayout::For(int(cards_.size()));
  for (size_t i = 0; i < cards_.size(); ++i) {
    Object& card = cards_[i]->Owner();
    card.SetParent(allCardCollected.get(), Object::Keep::kWorld);
    float delay = kStep * float(i);
    MoveLocal(card, layout.places[i], kSeconds).SetEase(Ease::kOutBack).SetDelay(delay);
    ScaleTo(card, layout.scale, kSeconds).SetEase(Ease::kOutBack).SetDelay(delay);
    RotateTo(card, 0, kSeconds);
  }
  youGot->SetActive(true);
  youGot->SetScale(0);
  ScaleTo(*youGot, 1, kSeconds).SetEase(Ease::kOutBack);
  Later(kSeconds + kStep * float(cards_.size()), [this] { ShowExits(); });
}

void ChestBox::ShowExits() {
  if (!cards_.empty()) Cheer();
  if (chestType_ == ChestType::KillChest && CurrentUser().kcFixEnabled &&
      FullChests(chestType_) > 0 && !YRPlayerPrefs::GetBool(Prefs::KCTimeActive)) {
    return openNextBtn->SetActive(true);
  }
  phase_ = Phase::kDone;
  lobbyBtn->SetActive(true);
  bool isPlain = chestType_ >= ChestType::GoalChest && chestType_ <= ChestType::NewbiePurpleChest;
  diceCollectionBtn->SetActive(!isPlain);
}

void ChestBox::Cheer() {
  cheer->SetActive(true);
  confetti->Play();
  for (size_t i = 0; i < cheer->ChildCount(); ++i) {
    Object& pawn = cheer->Child(i);
    pawn.SetScale({1, 0});
    ScaleTo(pawn, 1, 0.4f).SetEase(Ease::kOutBack).SetDelay(0.1f * float(i));
  }
}

void ChestBox::OnClickLobbyBtn() {
  Raise("chest-open-done");
  Raise("close-kill-chest");
  if (CloseInLobby(*this)) Raise("back-from-chest-box");
}

void ChestBox::OnBackBtn(const EventData*) {
  if (phase_ == Phase::kDone && The<ModalManager>().IsTopModal(*this)) OnClickLobbyBtn();
}

void ChestBox::OnClickDiceCollectionBtn() {
  Raise("close-kill-chest");
  if (CloseInLobby(*this)) {
    for (const char* under : {"RewardedAdScreen", "KTMRewardModal", "KTMGameModal"}) {
      The<ModalManager>().CloseModalByName(under);
    }
  }
  OpenDicesInLobby();
  // The dices may have been open below, and show what is new.
  Raise("back-from-chest-box");
}

void ChestBox::OnClickOpenNextBtn() {
  FillWith([this] { Initialize(ChestType::KillChest, {}, 0); });
}

void ChestBox::Show() {
  Owner().SetActive(true);
  HearBackKey(true);
}

void ChestBox::Hide() {
  HearBackKey(false);
  ClearCards();
  HideDone();
}

void ChestBox::OnDisabled() {
  ad_.Forget();
  claim_.End();
}

void ChestBox::ClearCards() {
  turn_.Kill();
  if (lastCard_) lastCard_->Owner().Destroy();
  for (auto& card : cards_) {
    if (card) card->Owner().Destroy();
  }
  cards_.clear();
}

}  // namespace game
