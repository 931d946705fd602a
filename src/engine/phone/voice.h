#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/phone/answer.h"
#include "engine/phone/service.h"

namespace engine {

enum class VoiceState { kLoggedOut = 0, kLoggedIn = 1, kLoggingIn = 2, kLoggingOut = 3 };
enum class VoiceChannelKind { kNonPositional, kPositional, kEcho };

struct VoiceAccount {
  std::string issuer;
  std::string name;
  std::string domain;
  bool operator==(const VoiceAccount&) const = default;
};

struct VoiceChannelId {
  std::string issuer;
  std::string name;
  std::string domain;
  VoiceChannelKind kind = VoiceChannelKind::kNonPositional;
  bool operator==(const VoiceChannelId&) const = default;
};

// The microphones, or the speakers and headsets.
class VoiceDevices {
 public:
  virtual ~VoiceDevices() = default;
  virtual void SetMuted(bool muted) = 0;
  virtual bool IsMuted() = 0;
  // Looks for devices anew, then sets their volume step.
  virtual void SetVolumeStep(int step) = 0;
};

// Somebody who talks in a channel.
class VoiceParticipant : public Target {
 public:
  ~VoiceParticipant() override = default;
  // What the login's token vouches for.
  virtual const std::string& AccountName() = 0;
  // The account's name where the service has no other.
  virtual const std::string& DisplayName() = 0;
  virtual const VoiceChannelId& Channel() = 0;
  virtual bool IsSelf() = 0;
  virtual bool IsSpeaking() = 0;
  // Only this device stops hearing the participant.
  virtual void SetMutedHere(bool muted) = 0;
};

// A channel, seen by one logged-in account.
class VoiceChannel : public Service {
 public:
  // Audio or text was connected or disconnected.
  Signal<> stateChanged;
  Signal<VoiceParticipant&> participantAdded;
  // It leaves after this notice.
  Signal<VoiceParticipant&> participantRemoved;
  Signal<VoiceParticipant&> speakingChanged;
  // Sender and text.
  Signal<const std::string&, const std::string&> messageReceived;
  Signal<const std::string&, const std::string&> archiveReceived;

  struct Connection {
    bool audio = true;
    bool text = false;
    // What the player says goes to this channel.
    bool talkHere = true;
    std::string token;
  };

  virtual const VoiceChannelId& Id() = 0;
  // The answer is empty, or what failed.
  virtual void Connect(const Connection& connection, Answer<std::string> error) = 0;
  virtual void Disconnect() = 0;
  virtual bool HasAudio() = 0;
  virtual bool HasText() = 0;
  virtual std::vector<VoiceParticipant*> Participants() = 0;
};

// The login of one account.
class VoiceLogin : public Service {
 public:
  Signal<VoiceState> stateChanged;

  // The answer is empty, or what failed.
  virtual void LogIn(const std::string& server, const std::string& token,
                     Answer<std::string> error) = 0;
  virtual void LogOut() = 0;
  virtual VoiceState State() = 0;
  // Makes the channel when it is first asked for.
  virtual VoiceChannel& Channel(const VoiceChannelId& id) = 0;
  virtual std::vector<VoiceChannel*> Channels() = 0;
  virtual void DeleteChannel(const VoiceChannelId& id) = 0;
};

// A connection to the voice service. Logins, channels and participants end with it; keep Refs.
class VoiceClient {
 public:
  virtual ~VoiceClient() = default;
  virtual void SetEchoCancellation(bool on) = 0;
  virtual VoiceDevices& Microphones() = 0;
  virtual VoiceDevices& Speakers() = 0;
  // Makes the login when it is first asked for.
  virtual VoiceLogin& Login(const VoiceAccount& account) = 0;
};

// Talking to each other at the table.
class Voice {
 public:
  virtual ~Voice() = default;
  virtual std::unique_ptr<VoiceClient> MakeClient() = 0;
};

}  // namespace engine
