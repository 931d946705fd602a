#pragma once

#include <cstdint>
#include <string>

#include "engine/binding.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/video_view.h"
#include "foundation/base_modal.h"
#include "wire/table/game_enums.h"

namespace game {

using namespace engine;

// A film that explains private games or games in teams. The lobby shows it before the first ones,
// and then it leads on to their start; info buttons show it as help.
class HowToPrivateGameModal : public BaseModal {
 public:
  void Initialize(wire::GameMode gameMode, bool showPlayer, const std::string& fbId, bool isTourn);
  // The setting with the film for this mode in the player's language.
  static std::string GetURL(wire::GameMode gameMode);
  void OnPlayClicked();
  void OnPauseClicked();
  void OnCloseModal();

  void OnCreated() override;
  void OnUpdate() override;
  void OnDisabled() override;
  void OnBackBtn(const EventData* data) override;

 private:
  // How far a resolver got; one of an earlier opening is ignored.
  void GetVideoID(int opening, const std::string& id);
  void GetActualUrl(int opening, const std::string& address);
  void EndReached();
  void SkipToFrame(int position);
  // Whether the film stands still while it should run.
  bool IsBufferring();
  void ShowProgress(float width);
  void StopFilm();

  Ref<Image> rawThumbnail, imgPlayButton;
  Ref<Object> imgFill, progress, content, videoPlayerContainer, spinner, playBtn;
  Ref<Label> descriptionText, titleText;
  Ref<VideoView> videoPlayer;

  wire::GameMode gameMode{};
  std::string fbId;
  std::string videoUrl;
  bool isTourn = false;
  bool showPlayer = false;
  bool forceSkip = false;  // a seek is under way
  double previousFrameTime = 0;
  double lastLook_ = 0;
  int opening_ = 0;
  int retry_ = 0;

 public:
  static constexpr auto scene = Scene(
      Extends<BaseModal>, Needs<&HowToPrivateGameModal::rawThumbnail>,
      Needs<&HowToPrivateGameModal::imgPlayButton>, Needs<&HowToPrivateGameModal::imgFill>,
      Needs<&HowToPrivateGameModal::progress>, Needs<&HowToPrivateGameModal::content>,
      Needs<&HowToPrivateGameModal::videoPlayerContainer>, Needs<&HowToPrivateGameModal::spinner>,
      Needs<&HowToPrivateGameModal::playBtn>, Needs<&HowToPrivateGameModal::descriptionText>,
      Needs<&HowToPrivateGameModal::titleText>, Needs<&HowToPrivateGameModal::videoPlayer>,
      Tap<&HowToPrivateGameModal::OnPlayClicked>, Tap<&HowToPrivateGameModal::OnPauseClicked>,
      Tap<&HowToPrivateGameModal::OnCloseModal>);
};

}  // namespace game
