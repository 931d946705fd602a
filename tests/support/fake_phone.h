#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <thread>
#include <utility>
#include <vector>

#include "engine/audio.h"
#include "engine/phone.h"
#include "engine/phone/ads.h"
#include "engine/phone/analytics.h"
#include "engine/phone/attribution.h"
#include "engine/phone/browser.h"
#include "engine/phone/call_monitor.h"
#include "engine/phone/deep_links.h"
#include "engine/phone/device_facts.h"
#include "engine/phone/http.h"
#include "engine/phone/mobile_backend.h"
#include "engine/phone/notifications.h"
#include "engine/phone/permissions.h"
#include "engine/phone/reachability.h"
#include "engine/phone/review_prompt.h"
#include "engine/phone/sharing_apps.h"
#include "engine/phone/social_network.h"
#include "engine/phone/store.h"
#include "engine/phone/support_desk.h"
#include "engine/phone/video_links.h"
#include "engine/phone/voice.h"
#include "engine/world.h"

// Doubles of the phone and the outside services. They remember what they were asked and say nothing
// by themselves. A request that has an answer keeps it, and the test gives it when it likes: late,
// twice, in another order, from another thread, or never.
//
//   FakePhone phone(world);
//   ...
//   phone.social.logins.back().answer({"refused", false, ""});
//   FromAnotherThread([&] { phone.http.gets[0].answer({200, "picture", ""}); });
//   phone.ads.made[0]->Raise(phone.ads.made[0]->loaded);
//
// Answers and notices reach the game with the next frame.
namespace tests {

using engine::Answer;

template <class Action>
void FromAnotherThread(Action action) {
  std::thread(action).join();
}

// A request, and the answer that it waits for.
template <class Request, class... Args>
struct Asked {
  Request request;
  Answer<Args...> answer;
};

// An event of any of the logs, with its parameters as text.
struct LoggedEvent {
  LoggedEvent(std::string name, const engine::EventParameters& given = {},
              std::optional<double> value = {})
      : name(std::move(name)), value(value), parameters(given) {}
  std::string name;
  std::optional<double> value;
  engine::EventParameters parameters;
};

struct FakeDevice : engine::DeviceFacts {
  std::string identifier = "0123456789abcdef";
  Platform platform = Platform::kAndroid;
  std::string language = "en";
  std::string country = "NL";
  std::vector<int> vibrations;

  std::string Identifier() override { return identifier; }
  Platform GetPlatform() override { return platform; }
  std::string AppVersion() override { return "1.2.3"; }
  std::string AppIdentifier() override { return "org.example.pawnhall"; }
  std::string AppName() override { return "Pawnhall"; }
  std::string Language() override { return language; }
  std::string NetworkCountry() override { return country; }
  void Vibrate(int milliseconds) override { vibrations.push_back(milliseconds); }
};

struct FakeReachability : engine::Reachability {
  bool reachable = true;
  bool IsReachable() override { return reachable; }
};

struct FakePermissions : engine::Permissions {
  std::set<engine::Permission> granted;
  std::vector<Asked<engine::Permission, bool>> requests;
  bool IsGranted(engine::Permission permission) override { return granted.contains(permission); }
  void Request(engine::Permission permission, Answer<bool> answer) override {
    requests.push_back({permission, answer});
  }
};

struct FakeBrowser : engine::Browser {
  std::vector<std::string> opened;
  bool Open(const std::string& address) override {
    opened.push_back(address);
    return true;
  }
};

struct FakeSharing : engine::SharingApps {
  struct Shared {
    std::string how;  // "text", "picture", "mail", or the package of an application
    std::string title;
    std::string content;  // the recipient of a mail
  };
  std::vector<Shared> shared;
  std::set<std::string> installed;

  bool ShareText(const std::string& title, const std::string& text) override {
    return Keep({"text", title, text});
  }
  bool SharePicture(const std::string& title, const std::string& file) override {
    return Keep({"picture", title, file});
  }
  bool ShareTextWith(const std::string& package, const std::string& text) override {
    return installed.contains(package) && Keep({package, "", text});
  }
  bool WriteMail(const std::string& subject, const std::string& recipient) override {
    return Keep({"mail", subject, recipient});
  }

 private:
  bool Keep(Shared what) {
    shared.push_back(std::move(what));
    return true;
  }
};

struct FakeNotifications : engine::Notifications {
  std::vector<engine::NotificationChannel> channels;
  std::map<int, engine::Notification> scheduled;
  int cleared = 0;

  void RegisterChannel(const engine::NotificationChannel& channel) override {
    channels.push_back(channel);
  }
  int Schedule(int id, const engine::Notification& notification) override {
    if (id < 1) id = 1000 + static_cast<int>(scheduled.size());
    scheduled[id] = notification;
    return id;
  }
  void Cancel(int id) override { scheduled.erase(id); }
  void CancelAllScheduled() override { scheduled.clear(); }
  void ClearShown() override { ++cleared; }
};

struct FakeCalls : engine::CallMonitor {
  using Service::Raise;
  bool headset = false;
  bool HasHeadset() override { return headset; }
};

struct FakeHttp : engine::Http {
  std::vector<Asked<std::string, engine::HttpResponse>> gets;
  using Http::Get;
  void Get(const std::string& url, const Limits&, Answer<engine::HttpResponse> answer) override {
    gets.push_back({url, answer});
  }
};

struct FakeAudio : engine::Audio {
  // The names of all sounds, in order.
  std::vector<std::string> played;
  std::map<Voice, float> playing;
  bool paused = false;
  float masterVolume = 1;

  Voice Play(const engine::Sound& sound, float volume, bool) override {
    if (!sound) return 0;
    played.push_back(sound->name);
    playing[static_cast<Voice>(played.size())] = volume;
    return static_cast<Voice>(played.size());
  }
  void Stop(Voice voice) override { playing.erase(voice); }
  void SetVolume(Voice voice, float volume) override {
    if (playing.contains(voice)) playing[voice] = volume;
  }
  bool IsPlaying(Voice voice) override { return playing.contains(voice); }
  void SetPaused(bool still) override { paused = still; }
  void SetMasterVolume(float volume) override { masterVolume = volume; }
};

struct FakeAd : engine::Ad {
  using Service::Raise;
  std::string kind;  // "rewarded", "interstitial", "banner"
  std::string unitId;
  bool isLoaded = false;
  int loads = 0;
  int shows = 0;
  int hides = 0;

  void Load() override { ++loads; }
  bool IsLoaded() override { return isLoaded; }
  void Show() override { ++shows; }
  void Hide() override { ++hides; }
  std::string NetworkName() override { return "test network"; }
};

struct FakeAds : engine::Ads {
  std::vector<Answer<>> initializing;
  // All ads ever made; none for those that the game destroyed.
  std::vector<engine::Ref<FakeAd>> made;

  void Initialize(Answer<> answer) override { initializing.push_back(answer); }
  std::unique_ptr<engine::Ad> MakeRewarded(const std::string& unitId) override {
    return Make("rewarded", unitId);
  }
  std::unique_ptr<engine::Ad> MakeInterstitial(const std::string& unitId) override {
    return Make("interstitial", unitId);
  }
  std::unique_ptr<engine::Ad> MakeBanner(const std::string& unitId) override {
    return Make("banner", unitId);
  }

 private:
  std::unique_ptr<engine::Ad> Make(const std::string& kind, const std::string& unitId) {
    auto ad = std::make_unique<FakeAd>();
    ad->kind = kind;
    ad->unitId = unitId;
    made.push_back(*ad);
    return ad;
  }
};

struct FakeAnalytics : engine::Analytics {
  std::vector<LoggedEvent> events;
  void LogEvent(const std::string& name, const engine::EventParameters& parameters) override {
    events.emplace_back(name, parameters);
  }
};

struct FakeAttribution : engine::Attribution {
  struct AdRevenue {
    std::string source;
    double amount;
    std::string currency;
  };
  std::optional<std::string> campaign;
  std::vector<Answer<std::string>> idRequests;
  std::vector<std::string> tracked;
  std::vector<std::pair<std::string, Revenue>> revenues;
  std::vector<AdRevenue> adRevenues;

  std::string DeviceId() override { return "attribution-id"; }
  std::optional<std::string> Campaign() override { return campaign; }
  void RequestAdvertisingId(Answer<std::string> id) override { idRequests.push_back(id); }
  void Track(const std::string& eventToken) override { tracked.push_back(eventToken); }
  void TrackRevenue(const std::string& eventToken, const Revenue& revenue) override {
    revenues.emplace_back(eventToken, revenue);
  }
  void TrackAdRevenue(const std::string& source, double amount,
                      const std::string& currency) override {
    adRevenues.push_back({source, amount, currency});
  }
};

struct FakeDeepLinks : engine::DeepLinks {
  using Service::Raise;
  int initialized = 0;
  std::vector<Asked<engine::LinkData, engine::ShortUrl>> urls;
  void Initialize() override { ++initialized; }
  void MakeShortUrl(const engine::LinkData& data, Answer<engine::ShortUrl> made) override {
    urls.push_back({data, made});
  }
};

struct FakeBackend : engine::MobileBackend {
  using Service::Raise;
  std::vector<Answer<bool>> initializing;
  int tokenRequests = 0;
  std::vector<Asked<std::map<std::string, bool>, bool>> fetches;
  std::map<std::string, bool> flags;
  std::vector<Asked<engine::ShortLinkRequest, std::string>> links;
  std::vector<LoggedEvent> events;

  void Initialize(Answer<bool> available) override { initializing.push_back(available); }
  void RequestToken() override { ++tokenRequests; }
  void FetchFlags(const std::map<std::string, bool>& defaults, Answer<bool> done) override {
    fetches.push_back({defaults, done});
  }
  bool Flag(const std::string& name) override { return flags.contains(name) && flags[name]; }
  void MakeShortLink(const engine::ShortLinkRequest& request, Answer<std::string> link) override {
    links.push_back({request, link});
  }
  void LogEvent(const std::string& name, const engine::EventParameters& parameters) override {
    events.emplace_back(name, parameters);
  }
};

struct FakeReview : engine::ReviewPrompt {
  std::vector<Answer<bool>> prepared;
  std::vector<Answer<>> shown;
  void Prepare(Answer<bool> ready) override { prepared.push_back(ready); }
  void Show(Answer<> done) override { shown.push_back(done); }
};

struct FakeSocial : engine::SocialNetwork {
  std::vector<Answer<>> initializing;
  bool initialized = false;
  std::optional<engine::SocialToken> token;
  std::vector<Asked<std::vector<std::string>, engine::SocialResult>> logins;
  int logouts = 0;
  std::vector<Asked<std::string, engine::SocialResult>> gets;
  std::vector<Asked<engine::AppRequest, engine::AppRequestResult>> appRequests;
  int activations = 0;
  std::vector<LoggedEvent> events;

  void Initialize(Answer<> done) override { initializing.push_back(done); }
  bool IsInitialized() override { return initialized; }
  bool IsLoggedIn() override { return token.has_value(); }
  std::optional<engine::SocialToken> Token() override { return token; }
  void LogIn(const std::vector<std::string>& permissions,
             Answer<engine::SocialResult> result) override {
    logins.push_back({permissions, result});
  }
  void LogOut() override {
    ++logouts;
    token.reset();
  }
  void Get(const std::string& path, Answer<engine::SocialResult> result) override {
    gets.push_back({path, result});
  }
  void SendAppRequest(const engine::AppRequest& request,
                      Answer<engine::AppRequestResult> result) override {
    appRequests.push_back({request, result});
  }
  void ReportActive() override { ++activations; }
  void LogEvent(const std::string& name, std::optional<double> value,
                const engine::EventParameters& parameters) override {
    events.emplace_back(name, parameters, value);
  }
};

struct FakeStore : engine::Store {
  using Service::Raise;
  std::vector<Asked<std::vector<std::string>, bool>> initializing;
  std::vector<Asked<std::vector<std::string>, bool>> fetches;
  std::vector<engine::Product> products;
  std::vector<std::string> bought;
  std::vector<std::string> confirmed;
  std::vector<engine::Purchase> unconfirmed;

  void Initialize(const std::vector<std::string>& ids, Answer<bool> open) override {
    initializing.push_back({ids, open});
  }
  void Fetch(const std::vector<std::string>& ids, Answer<bool> done) override {
    fetches.push_back({ids, done});
  }
  const std::vector<engine::Product>& Products() override { return products; }
  void Buy(const std::string& productId) override { bought.push_back(productId); }
  void Confirm(const std::string& productId) override {
    confirmed.push_back(productId);
    std::erase_if(unconfirmed, [&](const auto& held) { return held.productId == productId; });
  }
  std::vector<engine::Purchase> Unconfirmed() override { return unconfirmed; }
};

struct FakeSupport : engine::SupportDesk {
  std::vector<Account> installed;
  std::vector<Customer> customers;
  int logouts = 0;
  std::vector<Options> shown;

  bool Install(const Account& account) override {
    installed.push_back(account);
    return true;
  }
  void LogIn(const Customer& customer) override { customers.push_back(customer); }
  void LogOut() override { ++logouts; }
  void ShowQuestions(const Options& options) override { shown.push_back(options); }
};

struct FakeVideoLinks : engine::VideoLinks {
  struct Resolving {
    std::string link;
    Answer<std::string> id;
    Answer<std::string> stream;
  };
  std::vector<Resolving> resolving;
  void Resolve(const std::string& link, Answer<std::string> id,
               Answer<std::string> stream) override {
    resolving.push_back({link, id, stream});
  }
};

struct FakeVoiceDevices : engine::VoiceDevices {
  bool muted = false;
  int volumeStep = 0;
  void SetMuted(bool isMuted) override { muted = isMuted; }
  bool IsMuted() override { return muted; }
  void SetVolumeStep(int step) override { volumeStep = step; }
};

struct FakeParticipant : engine::VoiceParticipant {
  std::string name;
  engine::VoiceChannelId channel;
  bool isSelf = false;
  bool speaking = false;
  bool mutedHere = false;
  const std::string& AccountName() override { return name; }
  const std::string& DisplayName() override { return name; }
  const engine::VoiceChannelId& Channel() override { return channel; }
  bool IsSelf() override { return isSelf; }
  bool IsSpeaking() override { return speaking; }
  void SetMutedHere(bool muted) override { mutedHere = muted; }
};

struct FakeVoiceChannel : engine::VoiceChannel {
  engine::VoiceChannelId id;
  std::vector<Asked<Connection, std::string>> connects;
  int disconnects = 0;
  bool audio = false;
  bool text = false;
  std::vector<std::unique_ptr<FakeParticipant>> participants;

  // These three are heard at once.
  FakeParticipant& Join(const std::string& name, bool isSelf = false) {
    auto& joined = *participants.emplace_back(std::make_unique<FakeParticipant>());
    joined.name = name;
    joined.channel = id;
    joined.isSelf = isSelf;
    participantAdded.Raise(joined);
    return joined;
  }
  void Speak(FakeParticipant& who, bool speaking) {
    who.speaking = speaking;
    speakingChanged.Raise(who);
  }
  // The game may delete the channel when it hears of it.
  void Leave(FakeParticipant& who) {
    engine::Ref<FakeVoiceChannel> self(*this);
    participantRemoved.Raise(who);
    if (self) std::erase_if(participants, [&](const auto& other) { return other.get() == &who; });
  }

  const engine::VoiceChannelId& Id() override { return id; }
  void Connect(const Connection& connection, Answer<std::string> error) override {
    connects.push_back({connection, error});
  }
  void Disconnect() override {
    ++disconnects;
    audio = text = false;
  }
  bool HasAudio() override { return audio; }
  bool HasText() override { return text; }
  std::vector<engine::VoiceParticipant*> Participants() override {
    std::vector<engine::VoiceParticipant*> all;
    for (auto& participant : participants) all.push_back(participant.get());
    return all;
  }
};

struct FakeVoiceLogin : engine::VoiceLogin {
  struct Attempt {
    std::string server;
    std::string token;
  };
  engine::VoiceAccount account;
  engine::VoiceState state = engine::VoiceState::kLoggedOut;
  std::vector<Asked<Attempt, std::string>> attempts;
  int logouts = 0;
  std::vector<std::unique_ptr<FakeVoiceChannel>> channels;

  // Heard at once.
  void Become(engine::VoiceState newState) {
    state = newState;
    stateChanged.Raise(newState);
  }

  void LogIn(const std::string& server, const std::string& token,
             Answer<std::string> error) override {
    attempts.push_back({{server, token}, error});
  }
  void LogOut() override {
    ++logouts;
    state = engine::VoiceState::kLoggedOut;
  }
  engine::VoiceState State() override { return state; }
  engine::VoiceChannel& Channel(const engine::VoiceChannelId& id) override {
    for (auto& channel : channels) {
      if (channel->id == id) return *channel;
    }
    auto& made = *channels.emplace_back(std::make_unique<FakeVoiceChannel>());
    made.id = id;
    return made;
  }
  std::vector<engine::VoiceChannel*> Channels() override {
    std::vector<engine::VoiceChannel*> all;
    for (auto& channel : channels) all.push_back(channel.get());
    return all;
  }
  void DeleteChannel(const engine::VoiceChannelId& id) override {
    std::erase_if(channels, [&](const auto& channel) { return channel->id == id; });
  }
};

struct FakeVoiceClient : engine::VoiceClient, engine::Target {
  bool echoCancellation = false;
  FakeVoiceDevices microphones;
  FakeVoiceDevices speakers;
  std::vector<std::unique_ptr<FakeVoiceLogin>> logins;

  ~FakeVoiceClient() override = default;
  void SetEchoCancellation(bool on) override { echoCancellation = on; }
  engine::VoiceDevices& Microphones() override { return microphones; }
  engine::VoiceDevices& Speakers() override { return speakers; }
  engine::VoiceLogin& Login(const engine::VoiceAccount& account) override {
    for (auto& login : logins) {
      if (login->account == account) return *login;
    }
    auto& made = *logins.emplace_back(std::make_unique<FakeVoiceLogin>());
    made.account = account;
    return made;
  }
};

struct FakeVoice : engine::Voice {
  // All clients ever made; none for those that the game destroyed.
  std::vector<engine::Ref<FakeVoiceClient>> clients;
  std::unique_ptr<engine::VoiceClient> MakeClient() override {
    auto client = std::make_unique<FakeVoiceClient>();
    clients.push_back(client.get());
    return client;
  }
};

// Takes the place of the whole phone of a world.
class FakePhone {
 public:
  explicit FakePhone(engine::World& world);

  FakeDevice& device;
  FakeReachability& reachability;
  FakePermissions& permissions;
  FakeBrowser& browser;
  FakeSharing& sharing;
  FakeNotifications& notifications;
  FakeCalls& calls;
  FakeHttp& http;
  FakeAudio& audio;
  FakeAds& ads;
  FakeAnalytics& analytics;
  FakeAttribution& attribution;
  FakeDeepLinks& deepLinks;
  FakeBackend& backend;
  FakeReview& review;
  FakeSocial& social;
  FakeStore& store;
  FakeSupport& support;
  FakeVideoLinks& videoLinks;
  FakeVoice& voice;

 private:
  explicit FakePhone(engine::Phone& phone);
};

}  // namespace tests
