#pragma once

#include <string>
#include <string_view>

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/input_field.h"
#include "engine/label.h"
#include "foundation/base_modal.h"
#include "social/input_modal_type.h"
#include "wire/table/game_enums.h"

namespace game {

using namespace engine;

// Asks for one line of text: the code of a friend's game, a new name, an invite code.
class InputModal : public BaseModal {
 public:
  void Initialize(const std::string& heading, const std::string& btnName, InputModalType type);
  // The button lights up as soon as the text will do; what is wrong is told when it is finished.
  void TextChanged(const std::string& text);
  void EditDone(const std::string& text);
  void OnEnterBtnPressed();
  // The film about private games.
  void OnInfoCliced();

  void OnCreated() override;
  // What was typed can be sent again.
  void BeginAnew() override;

 private:
  struct Kind;
  static const Kind kKinds[];
  const Kind* FindKind() const;

  // Shows what is wrong with the text; true when nothing is.
  bool Check();
  void SendPrivateGameJoinRequest();
  void SendTeamJoinRequest();
  void SendPrivateGameJoinSnakeLadder();
  void SendChangeNameRequest();
  void SendReferralRequest();
  void Join(wire::GameMode mode, wire::GameType game);
  // False without a connection.
  bool BeginToWait();
  void OnResult() { CloseModal(false); }

  InputModalType modalType = InputModalType::None;
  Ref<Label> heading, btnName, errorMessage;
  Ref<Button> enterBtn;
  Ref<InputField> input;
  Ref<Object> spinner, infoButton;

 public:
  static constexpr auto scene =
      Scene(Extends<BaseModal>, Needs<&InputModal::heading>, Needs<&InputModal::btnName>,
            Needs<&InputModal::errorMessage>, Needs<&InputModal::enterBtn>,
            Needs<&InputModal::input>, Needs<&InputModal::spinner>, Needs<&InputModal::infoButton>,
            Tap<&InputModal::TextChanged>, Tap<&InputModal::EditDone>,
            Tap<&InputModal::OnEnterBtnPressed>, Tap<&InputModal::OnInfoCliced>);
};

}  // namespace game
