/*
 * Keeps one voice client, logs the player in to it and joins the channel of their game or team.
 * Login needs a token from the game's configuration, a microphone permission and the player's
 * consent; JoinChannel works only once the login is through. Login results come in two ways, as
 * the answer to the request and as state changes of the session, and both meet in OnLoginState. A
 * failed login is tried again later, while a change of network throws the client away and starts
 * from nothing. What happens is passed on through events, which the table's views listen to.
 */
#include "table/voice_chat_manager.h"

#include "account/user_manager.h"
#include "engine/characters.h"
#include "engine/phone.h"
#include "engine/phone/call_monitor.h"
#include "engine/phone/permissions.h"
#include "engine/phone/social_network.h"
#include "engine/settings.h"
#include "foundation/event_manager.h"
#include "foundation/singleton_steps.h"
#include "net/network.h"
#include "rules/game_data.h"
#include "table/game_manager.h"
#include "table/message_receiver.h"

namespace game {

// Creates the members of the singleton base in this file, so that others can link to them.
template class Singleton<VoiceChatManager>;

namespace {

constexpr int kVolumeStep = 5;
constexpr float kSecondsToRetry = 10;

void LogEvent(const std::string& name, std::optional<double> value = {},
              const EventParameters& parameters = {}) {
  ThePhone().social->LogEvent(name, value, parameters);
}

// A failure's own words for the logs. Long ones can be tokens.
std::string WithoutSecrets(const std::string& error) {
  constexpr size_t kLongestWord = 24, kLongestText = 100;
  std::string clean;
  // Words of more than 24 characters become "...": "token", a word of 40 and "expired" give "token
  // ... expired".
  for (size_t start = 0; start < error.size() && clean.size() < kLongestText;) {
    // After the last word nothing is found, and the minimum turns that into the end of the text.
    size_t end = std::min(error.find_first_of(" \t\r\n", start), error.size());
    // Several blanks in a row give empty words, which are dropped.
    if (end > start) {
      std::string word = error.substr(start, end - start);
      clean += (clean.empty() ? "" : " ") + (word.size() > kLongestWord ? "..." : word);
    }
    start = end + 1;
  }
  // The loop checks the length only before a word, so 99 characters can still grow to 124; this
  // cuts them back to the limit.
  return std::string(characters::First(clean, kLongestText));
}

const rules::GameConfiguration* Game() {
  auto& games = The<GameManager>();
  return games.gameConfiguration ? &*games.gameConfiguration : nullptr;
}

const rules::GameData* RunningTable() {
  auto& games = The<GameManager>();
  return games.gameData ? &*games.gameData : nullptr;
}

// Before the user's data has come, voice counts as wanted; the setting can't be read yet.
bool IsWanted() { return !The<UserManager>().GetUser() || CurrentUser().isVoiceChatOn; }

bool HasMicrophone() { return ThePhone().permissions->IsGranted(Permission::kMicrophone); }

}  // namespace

void VoiceChatManager::OnCreated() {
  Singleton::OnCreated();
  // Has to come before the pause listener and the timer, since AudioUpdate uses the client without
  // checking for it.
  MakeClient();
  MessageReceiver::Instance();
  Network::ReconnectHandler.Add(this, &VoiceChatManager::ReconnectHandler);
  World::Current()->paused.Listen(*this, [this](bool isPaused) {
    isPaused_ = isPaused;
    AudioUpdate();
  });
  // The flags for a phone call and for the mute are only read here, so a change to them takes
  // effect with the next tick, within a second.
  Repeat("AudioUpdate", 1, 1, [this] { AudioUpdate(); });
}

void VoiceChatManager::OnDestroyed() {
  Singleton::OnDestroyed();
  client_.reset();
}

// All that belonged to the client before ends here.
void VoiceChatManager::MakeClient() {
  CancelAfter(retry_);
  // Login numbers start at 1, so with 0 here a late answer from the old client matches nothing and
  // is dropped.
  pendingLogin_ = 0;
  participants_.clear();
  loginState_ = VoiceState::kLoggedOut;
  // The old client is gone before the new one is made; assigning alone would let both live for a
  // moment.
  client_.reset();
  client_ = ThePhone().voice->MakeClient();
  client_->SetEchoCancellation(true);
  client_->Speakers().SetVolumeStep(kVolumeStep);
  AudioUpdate();
}

// The voice service does not survive a change of network.
void VoiceChatManager::ReconnectHandler(bool, int) {
  if (client_) MakeClient();
  // Only shows that a connection is awaited. The login itself is not started here, but by a later
  // call such as CheckLoginAfterRCA.
  if (HasVoice(Game())) Raise("voice-chat-spinner", "1");
}

// --- Sound ---

void VoiceChatManager::AudioUpdate() {
  bool isSilent = onCall || isPaused_;
  // The player's mute closes the microphone alone, so the others stay audible. A call or a pause
  // silences both directions.
  client_->Microphones().SetMuted(isSilent || isOnMute);
  client_->Speakers().SetMuted(isSilent);
}

VoiceDevices* VoiceChatManager::AudioInputDevices() const {
  return client_ ? &client_->Microphones() : nullptr;
}

bool VoiceChatManager::IsHeadSetOn() const { return ThePhone().calls->HasHeadset(); }

// --- Login ---

void VoiceChatManager::Login(const std::string& displayName) {
  const auto* game = Game();
  // Gives up without a word or a retry, so a caller may ask at any time, also in a game without
  // voice.
  if (!client_ || !IsWanted() || !HasMicrophone() || !game || game->vxLoginToken.empty()) return;
  // One login at a time: the request may be unanswered, done, or known only from the session's
  // state.
  if (pendingLogin_ || IsLoggedIn() || loginState_ == VoiceState::kLoggingIn) return;

  CancelAfter(retry_);
  participants_.clear();
  // Has to happen while session_ still is the old one, or its state changes would keep coming in.
  ForgetSession();
  session_ = client_->Login({.issuer = settings::Get("voice_issuer"),
                             .name = displayName,
                             .domain = settings::Get("voice_domain")});
  session_->stateChanged.Listen(*this, [this](VoiceState state) { OnLoginState(state); });
  // Set before the request goes out, so that even an immediate answer finds its number. If login 1
  // is given up and login 2 begun, a late answer to 1 no longer matches and does nothing.
  pendingLogin_ = ++lastLogin_;
  session_->LogIn(settings::Get("voice_server"), game->vxLoginToken,
                  {*this, [this, displayName, login = lastLogin_](const std::string& error) {
                     if (login == pendingLogin_) OnLoginAnswered(displayName, error);
                   }});
}

void VoiceChatManager::OnLoginAnswered(const std::string& displayName, const std::string& error) {
  pendingLogin_ = 0;
  Raise("login-attempt");
  if (error.empty()) {
    // The session may have reported its state already; OnLoginState ignores a repeated one, so
    // success is announced once, whichever comes first.
    if (session_) OnLoginState(session_->State());
    return;
  }
  LogEvent("voice_error ", 0, {{"err", WithoutSecrets(error)}});
  Raise("voice-chat-spinner", "2");
  // Without this, late state changes of the failed session could still alter loginState_.
  ForgetSession();
  loginState_ = VoiceState::kLoggedOut;
  // Each failure plans the next try, with no limit on their number. Logout, a new client or
  // another login under way cancels it, and the chain also ends when Login finds its conditions
  // unmet.
  retry_ = After(kSecondsToRetry, [this, displayName] { Login(displayName); });
}

void VoiceChatManager::OnLoginState(VoiceState state) {
  bool isOut = state == VoiceState::kLoggedOut;
  // While a login is under way, its answer tells how it ended; this is about the one before.
  if (state == loginState_ || (isOut && pendingLogin_ && !IsLoggedIn())) return;
  loginState_ = state;
  if (isOut) {
    // A logout that gets this far also voids a pending request, so its answer is dropped.
    pendingLogin_ = 0;
    ForgetSession();
  }
  if (state != VoiceState::kLoggedIn) return;
  Raise("voice-chat-spinner", "0");
  OnUserLoggedInEvent.Raise();
  LogEvent("voice_chat_user_login");
}

void VoiceChatManager::ForgetSession() {
  if (session_) session_->stateChanged.Ignore(*this);
}

void VoiceChatManager::Logout() {
  // Comes before the check below: after a failed login nothing is active, yet the retry would
  // still log the player in.
  CancelAfter(retry_);
  bool isActive = pendingLogin_ || IsLoggedIn() || loginState_ == VoiceState::kLoggingIn;
  if (!session_ || !isActive) return;
  // Listeners are told while the session is still logged in.
  OnUserLoggedOutEvent.Raise();
  pendingLogin_ = 0;
  // The session's own report of this logout is not wanted, so the state is set by hand below.
  ForgetSession();
  session_->LogOut();
  loginState_ = VoiceState::kLoggedOut;
}

void VoiceChatManager::CheckLoginAfterRCA() {
  if (loginState_ == VoiceState::kLoggedOut && The<UserManager>().GetUser() && HasVoice(Game()))
    Login(CurrentUser().gameCode);
}

// --- Channels ---

std::string VoiceChatManager::ChannelName() const {
  const auto* game = Game();
  // An empty name means that there is no channel to join.
  if (!game || game->voiceChannelId.empty()) return {};
  if (game->gameMode == wire::GameMode::Private) return game->voiceChannelId;
  // A team's channel depends on the seat, so without a table there is none. Seats 0 and 2 get the
  // id with "0" added, seats 1 and 3 the id with "1".
  int seat = RunningTable() ? RunningTable()->GetSelfIndex() : -1;
  if (game->gameMode != wire::GameMode::Teamup || seat < 0) return {};
  // Partners sit opposite each other.
  return game->voiceChannelId + std::to_string(seat % 2);
}

void VoiceChatManager::JoinChannel(VoiceChannelKind channelType, ChatCapability chatCapability) {
  std::string name = ChannelName();
  // A name exists only when there is a game configuration, which is why the token can be read from
  // Game() below without a check.
  if (!Network::IsConnected() || !IsWanted() || name.empty()) return;
  // One channel at a time: while the session still holds one, a new join is ignored.
  if (!IsLoggedIn() || !session_ || !session_->Channels().empty() || !HasMicrophone()) return;

  VoiceChannel& channel = session_->Channel({.issuer = settings::Get("voice_issuer"),
                                             .name = name,
                                             .domain = settings::Get("voice_domain"),
                                             .kind = channelType});
  // Listening starts before the connection, so that the first people to appear are not missed.
  Watch(channel);
  channel.Connect(
      {.audio = chatCapability != ChatCapability::TextOnly,
       .text = chatCapability != ChatCapability::AudioOnly,
       .talkHere = true,
       .token = Game()->vxChannelToken},
      {channel, [this, id = channel.Id()](const std::string& error) { OnJoinFailed(id, error); }});
}

void VoiceChatManager::Watch(VoiceChannel& channel) {
  channel.stateChanged.Listen(*this, [this, &channel] {
    // Losing only sound or only text keeps the channel; it goes when both are off.
    if (!channel.HasAudio() && !channel.HasText()) DeleteChannel(channel.Id());
  });
  channel.participantAdded.Listen(*this, [this](auto& who) { OnParticipantAdded(who); });
  channel.participantRemoved.Listen(*this, [this](auto& who) { OnParticipantRemoved(who); });
  channel.speakingChanged.Listen(*this, [this](VoiceParticipant& who) {
    OnSpeechDetectedEvent.Raise(who.AccountName(), who.Channel(), who.IsSpeaking());
  });
  channel.messageReceived.Listen(*this, [this](const auto& sender, const auto& text) {
    OnTextMessageLogReceivedEvent.Raise(sender, text);
  });
  channel.archiveReceived.Listen(*this, [this](const auto& sender, const auto& text) {
    OnSessionArchiveMessageReceivedEvent.Raise(sender, text);
  });
}

// A channel that stayed behind would keep the next table's out.
void VoiceChatManager::OnJoinFailed(const VoiceChannelId& channel, const std::string& error) {
  // The answer also comes after success, with an empty error.
  if (error.empty()) return;
  LogEvent("voice_error_join_channel_" + WithoutSecrets(error));
  DeleteChannel(channel);
}

void VoiceChatManager::OnParticipantAdded(VoiceParticipant& participant) {
  if (const auto* table = RunningTable()) {
    // Players log in to voice under their game code, so the account name leads to the seat.
    // Somebody without a seat is not stored, but the general event below is still raised for them.
    auto seat = table->gameCodeIndexMap.find(participant.AccountName());
    if (seat != table->gameCodeIndexMap.end()) {
      participants_[seat->second] = participant;
      Raise("init-voice-chat", seat->second);
    }
  }
  OnParticipantAddedEvent.Raise(participant.AccountName(), participant.Channel(), participant);
}

void VoiceChatManager::OnParticipantRemoved(VoiceParticipant& participant) {
  // Both values are taken before the listeners run, so the cleanup does not depend on what those
  // do with the participant.
  VoiceChannelId channel = participant.Channel();
  bool isSelf = participant.IsSelf();
  OnParticipantRemovedEvent.Raise(participant.AccountName(), channel, participant);
  if (isSelf) DeleteChannel(channel);
}

void VoiceChatManager::DisconnectAllChannels() {
  if (!session_) return;
  // Leaves the channels but not the login, so JoinChannel can be used for the next table at once.
  for (VoiceChannel* channel : session_->Channels()) {
    channel->Disconnect();
    DeleteChannel(channel->Id());
  }
}

// By value: the id may be the channel's own.
void VoiceChatManager::DeleteChannel(VoiceChannelId channel) {
  if (session_) session_->DeleteChannel(channel);
}

VoiceParticipant* VoiceChatManager::GetParticipant(int index) const {
  // Null for a seat whose player has not appeared in the voice channel.
  auto found = participants_.find(index);
  return found == participants_.end() ? nullptr : found->second.get();
}

}  // namespace game
