/*
 * Declares the recording doubles that stand behind the phone interfaces, with public fields that
 * are both log and controls. Vectors, maps and counters gather what the game called, while plain
 * values such as reachable, flags or token are what it gets when it asks. FakePhone ties the
 * doubles together and is the object that a test holds. Setting a field is silent: a test that
 * imitates a change sets the field first and then raises the notice itself. Join, Speak, Leave and
 * Become do both.
 */
#pragma once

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

// Runs the action on a new thread and waits for its end. The action may therefore capture the
// test's locals by reference, and its effects are complete when the call returns. An exception
// that escapes the action ends the program, as with any std::thread.
template <class Action>
void FromAnotherThread(Action action) {
  std::thread(action).join();
}

// A request, and the answer that it waits for.
template <class Request, class... Args>
struct Asked {
  // Held by value, because the interfaces pass most requests as references that may end with the
  // call.
  Request request;
  Answer<Args...> answer;
};

// An event of any of the logs, with its parameters as text.
struct LoggedEvent {
  // The defaults let a log without parameters or value use the name alone. The value comes last
  // here, whereas FakeSocial::LogEvent receives it before the parameters.
  LoggedEvent(std::string name, const engine::EventParameters& given = {},
              std::optional<double> value = {});
  std::string name;
  // Filled by FakeSocial. The analytics and backend logs leave it empty, as their LogEvent takes
  // no value.
  std::optional<double> value;
  engine::EventParameters parameters;
};

// The fields may be changed in the middle of a test, and the next query returns the new value. The
// application's version, identifier and name are fixed.
struct FakeDevice : engine::DeviceFacts {
  std::string identifier = "0123456789abcdef";
  Platform platform = Platform::kAndroid;
  std::string language = "en";
  std::string country = "NL";
  // The length of each vibration in milliseconds, in the order of the calls.
  std::vector<int> vibrations;

  std::string Identifier() override { return identifier; }
  Platform GetPlatform() override { return platform; }
  std::string AppVersion() override { return "1.2.3"; }
  std::string AppIdentifier() override { return "org.example.pawnhall"; }
  std::string AppName() override { return "Pawnhall"; }
  std::string Language() override { return language; }
  std::string NetworkCountry() override { return country; }
  void Vibrate(int milliseconds) override;
};

// Online from the start, so a test has to act only when it wants the connection gone.
struct FakeReachability : engine::Reachability {
  bool reachable = true;
  bool IsReachable() override { return reachable; }
};

// The two fields are independent: granted decides what IsGranted says, and requests holds the
// questions that still wait for the test. With nothing granted at first, each permission starts as
// refused.
struct FakePermissions : engine::Permissions {
  std::set<engine::Permission> granted;
  std::vector<Asked<engine::Permission, bool>> requests;
  bool IsGranted(engine::Permission permission) override;
  void Request(engine::Permission permission, Answer<bool> answer) override;
};

// Open reports success for every address, so the game's path for a browser that fails to open is
// not reached through this double.
struct FakeBrowser : engine::Browser {
  std::vector<std::string> opened;
  bool Open(const std::string& address) override;
};

struct FakeSharing : engine::SharingApps {
  // One shape for all four ways of sharing. Text sent to a named package has an empty title, and a
  // picture has its file name as content.
  struct Shared {
    std::string how;  // "text", "picture", "mail", or the package of an application
    std::string title;
    std::string content;  // the recipient of a mail
  };
  std::vector<Shared> shared;
  // Packages that ShareTextWith accepts. It is empty at first, so sharing with a particular
  // application fails until the test adds its package.
  std::set<std::string> installed;

  bool ShareText(const std::string& title, const std::string& text) override;
  bool SharePicture(const std::string& title, const std::string& file) override;
  bool ShareTextWith(const std::string& package, const std::string& text) override;
  bool WriteMail(const std::string& subject, const std::string& recipient) override;

 private:
  // Appends the entry and returns true, which lets the sharing methods return its result directly.
  bool Keep(Shared what);
};

struct FakeNotifications : engine::Notifications {
  std::vector<engine::NotificationChannel> channels;
  // What is pending now, by id, and not a history: rescheduling overwrites an entry and
  // CancelAllScheduled empties the map.
  std::map<int, engine::Notification> scheduled;

  void RegisterChannel(const engine::NotificationChannel& channel) override;
  int Schedule(int id, const engine::Notification& notification) override;
  void CancelAllScheduled() override;
};

// The using line makes Raise public, so a test can send the monitor's signals as if the phone had.
// The other doubles with this line work alike.
struct FakeCalls : engine::CallMonitor {
  using Service::Raise;
  bool headset = false;
  bool HasHeadset() override { return headset; }
};

struct FakeHttp : engine::Http {
  // Keeps the URL and the answer. The limits of a request are not recorded, so a test can't check
  // them here.
  std::vector<Asked<std::string, engine::HttpResponse>> gets;
  using Http::Get;
  // Overriding one Get would hide the other overloads of the base class. The using line above
  // keeps them callable on a FakeHttp.
  void Get(const std::string& url, const Limits&, Answer<engine::HttpResponse> answer) override;
};

struct FakeAudio : engine::Audio {
  // The names of all sounds, in order.
  std::vector<std::string> played;
  // The volume of each voice that counts as sounding. An entry stays until Stop or until newer
  // sounds push it out, as no time passes for a sound here.
  std::map<Voice, float> playing;
  // Only remembers the last call. Pausing and the master volume change neither playing nor what
  // IsPlaying returns.
  bool paused = false;
  float masterVolume = 1;

  Voice Play(const engine::Sound& sound, float volume, bool) override;
  void Stop(Voice voice) override;
  void SetVolume(Voice voice, float volume) override;
  bool IsPlaying(Voice voice) override;
  void SetPaused(bool still) override { paused = still; }
  void SetMasterVolume(float volume) override { masterVolume = volume; }
};

// Counts the calls and changes nothing else. Load does not make the ad loaded, and Show does not
// check that it is.
struct FakeAd : engine::Ad {
  using Service::Raise;
  std::string kind;  // "rewarded", "interstitial", "banner"
  std::string unitId;
  // For the test to set, usually before it raises loaded, so that a listener that asks IsLoaded
  // gets a matching reply.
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

  void Initialize(Answer<> answer) override;
  std::unique_ptr<engine::Ad> MakeRewarded(const std::string& unitId) override;
  std::unique_ptr<engine::Ad> MakeInterstitial(const std::string& unitId) override;
  std::unique_ptr<engine::Ad> MakeBanner(const std::string& unitId) override;

 private:
  // Shared by the three public makers, which differ just in the kind that they pass.
  std::unique_ptr<engine::Ad> Make(const std::string& kind, const std::string& unitId);
};

struct FakeAnalytics : engine::Analytics {
  std::vector<LoggedEvent> events;
  void LogEvent(const std::string& name, const engine::EventParameters& parameters) override;
};

struct FakeAttribution : engine::Attribution {
  struct AdRevenue {
    std::string source;
    double amount;
    std::string currency;
  };
  // Empty until the test sets it, which the game sees as having no campaign.
  std::optional<std::string> campaign;
  std::vector<Answer<std::string>> idRequests;
  std::vector<std::string> tracked;
  std::vector<std::pair<std::string, Revenue>> revenues;
  std::vector<AdRevenue> adRevenues;

  std::string DeviceId() override { return "attribution-id"; }
  std::optional<std::string> Campaign() override;
  void RequestAdvertisingId(Answer<std::string> id) override;
  void Track(const std::string& eventToken) override;
  void TrackRevenue(const std::string& eventToken, const Revenue& revenue) override;
  void TrackAdRevenue(const std::string& source, double amount,
                      const std::string& currency) override;
};

// Initialize is counted instead of stored, since it takes no answer. More than one call shows as a
// number above 1.
struct FakeDeepLinks : engine::DeepLinks {
  using Service::Raise;
  int initialized = 0;
  std::vector<Asked<engine::LinkData, engine::ShortUrl>> urls;
  void Initialize() override { ++initialized; }
  void MakeShortUrl(const engine::LinkData& data, Answer<engine::ShortUrl> made) override;
};

struct FakeBackend : engine::MobileBackend {
  using Service::Raise;
  std::vector<Answer<bool>> initializing;
  int tokenRequests = 0;
  std::vector<Asked<std::map<std::string, bool>, bool>> fetches;
  // The values that Flag returns. Answering a fetch does not fill them, so a test sets the flags
  // first and then gives the answer.
  std::map<std::string, bool> flags;
  std::vector<Asked<engine::ShortLinkRequest, std::string>> links;
  std::vector<LoggedEvent> events;

  void Initialize(Answer<bool> available) override;
  void RequestToken() override { ++tokenRequests; }
  void FetchFlags(const std::map<std::string, bool>& defaults, Answer<bool> done) override;
  bool Flag(const std::string& name) override;
  void MakeShortLink(const engine::ShortLinkRequest& request, Answer<std::string> link) override;
  void LogEvent(const std::string& name, const engine::EventParameters& parameters) override;
};

// Preparing and showing are logged apart, and Show is accepted without an earlier Prepare. A test
// that cares about the order compares both logs.
struct FakeReview : engine::ReviewPrompt {
  std::vector<Answer<bool>> prepared;
  std::vector<Answer<>> shown;
  void Prepare(Answer<bool> ready) override;
  void Show(Answer<> done) override;
};

struct FakeSocial : engine::SocialNetwork {
  std::vector<Answer<>> initializing;
  // Separate from the stored answers: the test sets it when IsInitialized should turn true, as
  // giving an answer does not.
  bool initialized = false;
  // Its presence is the whole login state. A test that lets a login succeed sets the token as well
  // as giving the answer.
  std::optional<engine::SocialToken> token;
  std::vector<Asked<std::vector<std::string>, engine::SocialResult>> logins;
  int logouts = 0;
  std::vector<Asked<std::string, engine::SocialResult>> gets;
  std::vector<Asked<engine::AppRequest, engine::AppRequestResult>> appRequests;
  int activations = 0;
  std::vector<LoggedEvent> events;

  void Initialize(Answer<> done) override;
  bool IsInitialized() override { return initialized; }
  bool IsLoggedIn() override;
  std::optional<engine::SocialToken> Token() override;
  void LogIn(const std::vector<std::string>& permissions,
             Answer<engine::SocialResult> result) override;
  void LogOut() override;
  void Get(const std::string& path, Answer<engine::SocialResult> result) override;
  void SendAppRequest(const engine::AppRequest& request,
                      Answer<engine::AppRequestResult> result) override;
  void ReportActive() override { ++activations; }
  void LogEvent(const std::string& name, std::optional<double> value,
                const engine::EventParameters& parameters) override;
};

struct FakeStore : engine::Store {
  using Service::Raise;
  std::vector<Asked<std::vector<std::string>, bool>> initializing;
  std::vector<Asked<std::vector<std::string>, bool>> fetches;
  // Products returns a reference to this vector, so the game sees changes at once, and pointers
  // into it may end when the test adds a product.
  std::vector<engine::Product> products;
  std::vector<std::string> bought;
  std::vector<std::string> confirmed;
  // Filled by the test to imitate purchases that wait for the game. Confirm takes them out again,
  // and Unconfirmed returns a copy.
  std::vector<engine::Purchase> unconfirmed;

  void Initialize(const std::vector<std::string>& ids, Answer<bool> open) override;
  void Fetch(const std::vector<std::string>& ids, Answer<bool> done) override;
  const std::vector<engine::Product>& Products() override { return products; }
  void Buy(const std::string& productId) override;
  void Confirm(const std::string& productId) override;
  std::vector<engine::Purchase> Unconfirmed() override;
};

// Login and logout are logged separately, with no current customer kept. LogOut adds to the
// counter and leaves customers as it was.
struct FakeSupport : engine::SupportDesk {
  std::vector<Account> installed;
  std::vector<Customer> customers;
  int logouts = 0;
  std::vector<Options> shown;

  bool Install(const Account& account) override;
  void LogIn(const Customer& customer) override;
  void LogOut() override { ++logouts; }
  void ShowQuestions(const Options& options) override;
};

struct FakeVideoLinks : engine::VideoLinks {
  // Has two answers, for the id and for the stream, so it can't be an Asked. The test may give
  // either one first, or just one.
  struct Resolving {
    std::string link;
    Answer<std::string> id;
    Answer<std::string> stream;
  };
  std::vector<Resolving> resolving;
  void Resolve(const std::string& link, Answer<std::string> id,
               Answer<std::string> stream) override;
};

// Used twice by FakeVoiceClient, for microphones and for speakers, so muting one leaves the other
// alone.
struct FakeVoiceDevices : engine::VoiceDevices {
  bool muted = false;
  int volumeStep = 0;
  void SetMuted(bool isMuted) override { muted = isMuted; }
  bool IsMuted() override { return muted; }
  void SetVolumeStep(int step) override { volumeStep = step; }
};

// Set up by FakeVoiceChannel::Join. The same name serves as account name and as display name.
struct FakeParticipant : engine::VoiceParticipant {
  std::string name;
  engine::VoiceChannelId channel;
  bool isSelf = false;
  bool speaking = false;
  // What the game asked for through SetMutedHere. It has no effect on speaking, so a muted
  // participant can still be reported as speaking.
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
  // Connect only records the request. The test sets audio and text when the connection should
  // count as made, and Disconnect clears both.
  bool audio = false;
  bool text = false;
  std::vector<std::unique_ptr<FakeParticipant>> participants;

  // These three are heard at once.
  FakeParticipant& Join(const std::string& name, bool isSelf = false);
  void Speak(FakeParticipant& who, bool speaking);
  // The game may delete the channel when it hears of it.
  void Leave(FakeParticipant& who);

  const engine::VoiceChannelId& Id() override { return id; }
  void Connect(const Connection& connection, Answer<std::string> error) override;
  void Disconnect() override {
    ++disconnects;
    audio = text = false;
  }
  bool HasAudio() override { return audio; }
  bool HasText() override { return text; }
  std::vector<engine::VoiceParticipant*> Participants() override;
};

struct FakeVoiceLogin : engine::VoiceLogin {
  struct Attempt {
    std::string server;
    std::string token;
  };
  engine::VoiceAccount account;
  // Changed by Become and by LogOut. LogIn leaves it alone, so a login that succeeds needs a call
  // of Become as well as the answer.
  engine::VoiceState state = engine::VoiceState::kLoggedOut;
  std::vector<Asked<Attempt, std::string>> attempts;
  int logouts = 0;
  std::vector<std::unique_ptr<FakeVoiceChannel>> channels;

  // Heard at once.
  void Become(engine::VoiceState newState);

  void LogIn(const std::string& server, const std::string& token,
             Answer<std::string> error) override;
  // Changes the state without raising stateChanged. A test in which the game must hear of the
  // logout calls Become too.
  void LogOut() override {
    ++logouts;
    state = engine::VoiceState::kLoggedOut;
  }
  engine::VoiceState State() override { return state; }
  engine::VoiceChannel& Channel(const engine::VoiceChannelId& id) override;
  std::vector<engine::VoiceChannel*> Channels() override;
  void DeleteChannel(const engine::VoiceChannelId& id) override;
};

struct FakeVoiceClient : engine::VoiceClient, engine::Target {
  bool echoCancellation = false;
  FakeVoiceDevices microphones;
  FakeVoiceDevices speakers;
  // One per account, made by the first Login for it. They are held by pointer, so references to a
  // login survive the growth of the vector.
  std::vector<std::unique_ptr<FakeVoiceLogin>> logins;

  ~FakeVoiceClient() override = default;
  void SetEchoCancellation(bool on) override { echoCancellation = on; }
  engine::VoiceDevices& Microphones() override { return microphones; }
  engine::VoiceDevices& Speakers() override { return speakers; }
  engine::VoiceLogin& Login(const engine::VoiceAccount& account) override;
};

struct FakeVoice : engine::Voice {
  // All clients ever made; none for those that the game destroyed.
  std::vector<engine::Ref<FakeVoiceClient>> clients;
  std::unique_ptr<engine::VoiceClient> MakeClient() override;
};

// Takes the place of the whole phone of a world.
class FakePhone {
 public:
  // Needs a world that already has a phone, as it is dereferenced at once. The doubles belong to
  // that phone, so the members here must not be used after it is gone.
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
  // Takes the phone itself, so that the member initializers can name its slots briefly. The public
  // constructor delegates to it.
  explicit FakePhone(engine::Phone& phone);
};

}  // namespace tests
