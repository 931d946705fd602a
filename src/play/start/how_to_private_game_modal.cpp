/*
 * Plays an explanatory film inside a modal. Initialize asks a resolver for a video id, which leads
 * to a thumbnail, and for the address to play; both arrive through callbacks. OnPlayClicked tries
 * again until the address is there. Each opening has a number that its callbacks carry, and
 * StopFilm raises it, so late answers are dropped. Closing leads on to the start of a game unless
 * the film was opened as help.
 */
#include "play/start/how_to_private_game_modal.h"

#include <algorithm>
#include <cmath>

#include "engine/component_type.h"
#include "engine/phone.h"
#include "engine/phone/http.h"
#include "engine/phone/video_links.h"
#include "engine/resources.h"
#include "engine/settings.h"
#include "foundation/event_manager.h"
#include "foundation/locale_manager.h"
#include "foundation/modal_manager.h"
#include "foundation/prefs.h"
#include "foundation/yr_player_prefs.h"
#include "net/modals.h"
#include "play/modals.h"

namespace game {
namespace {

const Components<HowToPrivateGameModal, VideoView> components;

constexpr float kUntilNextTry = 1;
// How long OnUpdate leaves the progress bar alone after a seek.
constexpr float kSeekTime = 4;

bool IsWebAddress(std::string_view address) {
  return address.starts_with("https://") || address.starts_with("http://");
}

}  // namespace

// Private mode in "pt" reads the setting "video_private_pt"; a language without its own film, such
// as "fr", reads "video_private_en". Every mode but Private gets the team film.
std::string HowToPrivateGameModal::GetURL(wire::GameMode gameMode) {
  std::string film = gameMode == wire::GameMode::Private ? "video_private_" : "video_teamup_";
  std::string language = The<LocaleManager>().GetCurrLangStr();
  bool hasOwn = language == "pt" || language == "in" || language == "ar";
  return settings::Get(film + (hasOwn ? language : "en"));
}

void HowToPrivateGameModal::OnCreated() {
  ListenWhileShown("skip_video", this, &HowToPrivateGameModal::SkipToFrame);
  videoPlayer->onEnd = [this] { EndReached(); };
}

void HowToPrivateGameModal::Initialize(wire::GameMode mode, bool asHelp,
                                       const std::string& friendId, bool isTournament) {
  gameMode = mode;
  showPlayer = asHelp;
  fbId = friendId;
  isTourn = isTournament;
  // Without this, OnPlayClicked would play the film of the previous opening instead of waiting for
  // the new address.
  videoUrl.clear();
  int opening = ++opening_;
  bool isPrivate = mode == wire::GameMode::Private;
  descriptionText->SetTag(isPrivate ? "HOW_TO_PLAY_WITH_FRIENDS_DESCRIPTION"
                                    : "HOW_TO_PLAY_TEAMUP__DESCRIPTION");
  titleText->SetTag(isPrivate ? "PLAY_WITH_FRIENDS" : "PLAY_TEAM");
  imgPlayButton->SetSprite("Sprites/ui/pause");
  videoPlayer->SetMuted(!YRPlayerPrefs::GetBool(Prefs::Sound, true));
  ThePhone().videoLinks->Resolve(
      GetURL(mode), {*this, [this, opening](const std::string& id) { GetVideoID(opening, id); }},
      {*this, [this, opening](const std::string& address) { GetActualUrl(opening, address); }});
  content->SetActive(true);
  videoPlayerContainer->SetActive(false);
  playBtn->SetActive(VideoView::IsAvailable());
  // Comes last because OnPlayClicked hides the content and shows the player, which the lines above
  // would undo.
  if (asHelp && VideoView::IsAvailable()) OnPlayClicked();
}

// --- The film ---

void HowToPrivateGameModal::GetVideoID(int opening, const std::string& id) {
  std::string address = settings::Get("video_thumbnail_address");
  std::string watch = settings::Get("video_watch_address");
  // The resolver may give a bare id or a full watch address; the configured prefix is cut off, so
  // both end as the id.
  std::string video = !watch.empty() && id.starts_with(watch) ? id.substr(watch.size()) : id;
  if (opening != opening_ || address.empty() || !resources::IsSafeName(video)) return;
  ThePhone().http->Get(address + "/vi/" + video + "/0.jpg",
                       {*this, [this, opening](const HttpResponse& answer) {
                          // Checked again, as the modal may have been closed or reopened while the
                          // picture was loading.
                          if (opening != opening_ || !answer.IsOk()) return;
                          // StopFilm left the image transparent; white shows the picture in its
                          // own colours.
                          rawThumbnail->SetColor({1, 1, 1, 1});
                          rawThumbnail->SetOverrideSprite(DecodePhoto(answer.body));
                        }});
}

// Any other kind of address leaves videoUrl empty, and OnPlayClicked goes on waiting.
void HowToPrivateGameModal::GetActualUrl(int opening, const std::string& address) {
  if (opening == opening_ && IsWebAddress(address)) videoUrl = address;
}

void HowToPrivateGameModal::OnPlayClicked() {
  // This also ends a chain of retries, since no new one is scheduled on this path.
  if (modals::CanShowNetworkError(true)) return;
  content->SetActive(false);
  videoPlayerContainer->SetActive(true);
  spinner->SetActive(videoUrl.empty());
  if (videoUrl.empty()) {
    // Drops the pending try, so repeated taps don't run several chains side by side.
    CancelAfter(retry_);
    retry_ = After(kUntilNextTry, [this] { OnPlayClicked(); });
    return;
  }
  videoPlayer->SetAddress(videoUrl);
  videoPlayer->SetTime(0);
  videoPlayer->Play();
}

void HowToPrivateGameModal::OnPauseClicked() {
  // Read once before the switch, because the icon must show the opposite of the state that was
  // left.
  bool playing = videoPlayer->IsPlaying();
  playing ? videoPlayer->Pause() : videoPlayer->Play();
  imgPlayButton->SetSprite(playing ? "Sprites/ui/play" : "Sprites/ui/pause");
}

void HowToPrivateGameModal::EndReached() {
  // Back at the start but paused, so the next tap on the button plays the film from the beginning.
  videoPlayer->SetTime(0);
  videoPlayer->Pause();
  imgPlayButton->SetSprite("Sprites/ui/play");
  ShowProgress(0);
}

void HowToPrivateGameModal::ShowProgress(float width) {
  imgFill->SetSize({std::trunc(width), imgFill->Size().y});
}

void HowToPrivateGameModal::OnUpdate() {
  int64_t frames = videoPlayer->FrameCount();
  // IsBufferring also moves the spinner, so it is asked only while the film plays; a paused film
  // would look stalled. With a bar 300 wide, frame 50 of 200 fills 75.
  if (!videoPlayer->IsPlaying() || IsBufferring() || forceSkip || frames <= 0) return;
  ShowProgress(float(videoPlayer->Frame()) / float(frames) * progress->Size().x);
}

bool HowToPrivateGameModal::IsBufferring() {
  // One look for every frame of the film, and a little more.
  double time = videoPlayer->Time();
  // At a rate of 30 the looks are at least 1/31 apart. The added 1 also keeps a rate of 0 from
  // dividing by zero.
  double frameTime = 1 / (double(videoPlayer->FrameRate()) + 1);
  double now = World::Current()->Now();
  // Between looks the answer is false and the spinner stays as it is.
  if (now < lastLook_ + frameTime) return false;
  lastLook_ = now;
  bool stalled = time == previousFrameTime;
  previousFrameTime = time;
  spinner->SetActive(stalled);
  return stalled;
}

void HowToPrivateGameModal::SkipToFrame(int position) {
  int64_t frames = videoPlayer->FrameCount();
  float width = progress->Size().x;
  // A width of 0 would divide by zero below, and a negative one would break the range of the
  // clamp.
  if (frames <= 0 || width <= 0) return;
  float place = std::clamp(float(position), 0.0f, width);
  auto frame = int64_t(place / width * float(frames));
  // On a bar 300 wide with 200 frames, position 150 gives frame 100, while position 300 gives 200
  // and is held to 199, the last one.
  videoPlayer->SetFrame(std::min(frame, frames - 1));
  ShowProgress(place);
  // Keeps OnUpdate from pulling the bar back to the old frame while the player is still seeking.
  forceSkip = true;
  After(kSeekTime, [this] { forceSkip = false; });
}

// --- The way out ---

void HowToPrivateGameModal::StopFilm() {
  // Answers still on their way now carry an old number and are ignored.
  ++opening_;
  CancelAfter(retry_);
  videoPlayer->Stop();
  rawThumbnail->SetOverrideSprite({});
  rawThumbnail->SetColor({0, 0, 0, 0});
}

void HowToPrivateGameModal::OnDisabled() { StopFilm(); }

void HowToPrivateGameModal::OnBackBtn(const EventData*) {
  // With another modal on top, the back button is not meant for this one.
  if (The<ModalManager>().IsTopModal(*this)) OnCloseModal();
}

void HowToPrivateGameModal::OnCloseModal() {
  StopFilm();
  CloseModal();
  // Help ends here: it neither counts as a skipped film nor opens the start of a game.
  if (showPlayer) return;
  auto key = gameMode == wire::GameMode::Teamup ? Prefs::TeamUpVideoSkipped
                                                : Prefs::PlayWithFriendsVideoSkipped;
  YRPlayerPrefs::SetInt(key, YRPlayerPrefs::GetInt(key) + 1);
  modals::OpenGameStartModal(gameMode, fbId, isTourn, {});
}

}  // namespace game
