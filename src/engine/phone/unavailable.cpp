/*
 * Fills a Phone with services that do no work, so that callers can use each one without checking
 * for null. Where an operation has an answer, it is mostly called before the operation returns,
 * with false, an empty value or kNotHere, so that callers don't wait in vain. Ads and purchases
 * report their failure through signals instead. Only the voice classes keep state: logins,
 * channels and mute settings are remembered, so that asking again finds the same objects.
 */
#include "engine/phone/unavailable.h"

#include "engine/phone.h"
#include "engine/phone/ads.h"
#include "engine/phone/analytics.h"
#include "engine/phone/attribution.h"
#include "engine/phone/call_monitor.h"
#include "engine/phone/mobile_backend.h"
#include "engine/phone/review_prompt.h"
#include "engine/phone/social_network.h"
#include "engine/phone/store.h"
#include "engine/phone/support_desk.h"
#include "engine/phone/video_links.h"
#include "engine/phone/voice.h"

namespace engine {
namespace {

constexpr const char* kNotHere = "not available on this device";

// Each Load raises failedToLoad and IsLoaded stays false, so a caller that waits for one outcome
// or the other gets the failure and has no reason to call Show.
class NoAd final : public Ad {
 public:
  void Load() override { Raise(failedToLoad); }
  bool IsLoaded() override { return false; }
  void Show() override {}
  void Hide() override {}
  std::string NetworkName() override { return {}; }
};

class NoAds final : public Ads {
 public:
  // Screens ask for ads only after this, and then hear that there are none.
  void Initialize(Answer<> done) override { done(); }
  // The ad's id is ignored. The caller owns a new NoAd each time, so listeners on one ad hear
  // nothing of another's failed load.
  std::unique_ptr<Ad> MakeRewarded(const std::string&) override { return Make(); }
  std::unique_ptr<Ad> MakeInterstitial(const std::string&) override { return Make(); }
  std::unique_ptr<Ad> MakeBanner(const std::string&) override { return Make(); }

 private:
  static std::unique_ptr<Ad> Make() { return std::make_unique<NoAd>(); }
};

class NoAnalytics final : public Analytics {
 public:
  void LogEvent(const std::string&, const EventParameters&) override {}
};

class NoAttribution final : public Attribution {
 public:
  std::string DeviceId() override { return {}; }
  std::optional<std::string> Campaign() override { return {}; }
  void RequestAdvertisingId(Answer<std::string> id) override { id({}); }
  void Track(const std::string&) override {}
  void TrackRevenue(const std::string&, const Revenue&) override {}
  void TrackAdRevenue(const std::string&, double, const std::string&) override {}
};

class NoCallMonitor final : public CallMonitor {
 public:
  bool HasHeadset() override { return false; }
};

// Initialize and FetchFlags answer false and MakeShortLink answers an empty link. No signal is
// raised here, so listeners for tokens, messages and links hear nothing.
class NoBackend final : public MobileBackend {
 public:
  void Initialize(Answer<bool> available) override { available(false); }
  void RequestToken() override {}
  void FetchFlags(const std::map<std::string, bool>&, Answer<bool> done) override { done(false); }
  bool Flag(const std::string&) override { return false; }
  void MakeShortLink(const ShortLinkRequest&, Answer<std::string> link) override { link({}); }
  void LogEvent(const std::string&, const EventParameters&) override {}
};

// Show calls its answer even though nothing was shown, so a caller that goes on only afterwards
// doesn't get stuck.
class NoReviewPrompt final : public ReviewPrompt {
 public:
  void Prepare(Answer<bool> ready) override { ready(false); }
  void Show(Answer<> done) override { done(); }
};

// Initialize answers because the attempt is over; only IsInitialized tells that it failed.
// Requests come back with kNotHere as the error and cancelled false, so callers see a failure and
// not a player who changed his mind.
class NoSocialNetwork final : public SocialNetwork {
 public:
  void Initialize(Answer<> done) override { done(); }
  bool IsInitialized() override { return false; }
  bool IsLoggedIn() override { return false; }
  std::optional<SocialToken> Token() override { return {}; }
  void LogIn(const std::vector<std::string>&, Answer<SocialResult> result) override {
    result({kNotHere, false, {}});
  }
  void LogOut() override {}
  void Get(const std::string&, Answer<SocialResult> result) override {
    result({kNotHere, false, {}});
  }
  void SendAppRequest(const AppRequest&, Answer<AppRequestResult> result) override {
    result({kNotHere, false, {}});
  }
  void ReportActive() override {}
  void LogEvent(const std::string&, std::optional<double>, const EventParameters&) override {}
};

// Buy must still end in one of the store's two notices, so it raises purchaseFailed. Raise takes
// the id by value and posts it to the main thread; listeners hear it in a later step, after Buy
// has returned.
class NoStore final : public Store {
 public:
  void Initialize(const std::vector<std::string>&, Answer<bool> open) override { open(false); }
  void Fetch(const std::vector<std::string>&, Answer<bool> done) override { done(false); }
  const std::vector<Product>& Products() override { return products_; }
  void Buy(const std::string& productId) override { Raise(purchaseFailed, productId); }
  void Confirm(const std::string&) override {}
  std::vector<Purchase> Unconfirmed() override { return {}; }

 private:
  // Stays empty; it is a member because Products returns a reference, which has to outlive the
  // call.
  const std::vector<Product> products_;
};

// Install answers false, which tells callers that the other operations do nothing.
class NoSupportDesk final : public SupportDesk {
 public:
  bool Install(const Account&) override { return false; }
  void LogIn(const Customer&) override {}
  void LogOut() override {}
  void ShowQuestions(const Options&) override {}
};

// Calls neither answer, so not even the video's id arrives.
class NoVideoLinks final : public VideoLinks {
 public:
  // No stream: the player's screen goes on waiting until it is closed.
  void Resolve(const std::string&, Answer<std::string>, Answer<std::string>) override {}
};

// Without a device there is nothing to mute, but the setting is kept so that IsMuted agrees with
// the last SetMuted.
class NoVoiceDevices final : public VoiceDevices {
 public:
  void SetMuted(bool muted) override { muted_ = muted; }
  bool IsMuted() override { return muted_; }
  void SetVolumeStep(int) override {}

 private:
  bool muted_ = false;
};

// Connect answers with a text that isn't empty, which callers read as a failure. HasAudio and
// HasText stay false and stateChanged is not raised.
class NoVoiceChannel final : public VoiceChannel {
 public:
  explicit NoVoiceChannel(const VoiceChannelId& id) : id_(id) {}
  const VoiceChannelId& Id() override { return id_; }
  void Connect(const Connection&, Answer<std::string> error) override { error(kNotHere); }
  void Disconnect() override {}
  bool HasAudio() override { return false; }
  bool HasText() override { return false; }
  std::vector<VoiceParticipant*> Participants() override { return {}; }

 private:
  const VoiceChannelId id_;
};

class NoVoiceLogin final : public VoiceLogin {
 public:
  explicit NoVoiceLogin(const VoiceAccount& account) : account(account) {}
  // Public so that NoVoiceClient::Login can compare it; const because it is the key by which the
  // login is found.
  const VoiceAccount account;

  void LogIn(const std::string&, const std::string&, Answer<std::string> error) override {
    error(kNotHere);
  }
  void LogOut() override {}
  // Stays the same after LogIn too, since that only answers with an error.
  VoiceState State() override { return VoiceState::kLoggedOut; }
  // Finds the channel by its whole id, kind included: the same name as kEcho and as kPositional
  // makes two channels. The vector holds pointers, so references given out earlier stay valid when
  // it grows.
  VoiceChannel& Channel(const VoiceChannelId& id) override {
    for (auto& channel : channels_) {
      if (channel->Id() == id) return *channel;
    }
    return *channels_.emplace_back(std::make_unique<NoVoiceChannel>(id));
  }
  // The login keeps ownership; the pointers hold only until their channel is deleted or the login
  // ends.
  std::vector<VoiceChannel*> Channels() override {
    std::vector<VoiceChannel*> channels;
    for (auto& channel : channels_) channels.push_back(channel.get());
    return channels;
  }
  void DeleteChannel(const VoiceChannelId& id) override {
    std::erase_if(channels_, [&](const auto& channel) { return channel->Id() == id; });
  }

 private:
  std::vector<std::unique_ptr<VoiceChannel>> channels_;
};

class NoVoiceClient final : public VoiceClient {
 public:
  void SetEchoCancellation(bool) override {}
  VoiceDevices& Microphones() override { return microphones_; }
  VoiceDevices& Speakers() override { return speakers_; }
  // One login for each account, compared by issuer, name and domain. It lives as long as the
  // client, since nothing takes logins out of the list.
  VoiceLogin& Login(const VoiceAccount& account) override {
    for (auto& login : logins_) {
      if (login->account == account) return *login;
    }
    return *logins_.emplace_back(std::make_unique<NoVoiceLogin>(account));
  }

 private:
  // Two objects, so muting the microphones leaves the speakers as they were.
  NoVoiceDevices microphones_, speakers_;
  // Held as NoVoiceLogin and not as VoiceLogin, because the search needs the account member.
  std::vector<std::unique_ptr<NoVoiceLogin>> logins_;
};

class NoVoice final : public Voice {
 public:
  // Clients share nothing: a new one starts without logins and with both devices unmuted.
  std::unique_ptr<VoiceClient> MakeClient() override { return std::make_unique<NoVoiceClient>(); }
};

}  // namespace

// Assigns all eleven services without looking at what is there. A platform that has a real one
// must put it in place after this call, or it is replaced.
void UseUnavailableServices(Phone& phone) {
  phone.ads = std::make_unique<NoAds>();
  phone.analytics = std::make_unique<NoAnalytics>();
  phone.attribution = std::make_unique<NoAttribution>();
  phone.calls = std::make_unique<NoCallMonitor>();
  phone.backend = std::make_unique<NoBackend>();
  phone.review = std::make_unique<NoReviewPrompt>();
  phone.social = std::make_unique<NoSocialNetwork>();
  phone.store = std::make_unique<NoStore>();
  phone.support = std::make_unique<NoSupportDesk>();
  phone.videoLinks = std::make_unique<NoVideoLinks>();
  phone.voice = std::make_unique<NoVoice>();
}

}  // namespace engine
