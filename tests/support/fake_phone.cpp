/*
 * Records what the game asks of its phone and lets a test decide what comes back. The FakePhone
 * constructor puts a double into the phone's service slots and keeps a reference to each. From
 * then on, calls arrive through the engine interfaces and mostly end as entries in public
 * containers, with their answers stored uncalled. Queries read public fields, which a test sets,
 * so a recorded request does not change a later query unless a method here links the two. The
 * voice doubles do more: they create and own nested objects and raise signals at once.
 */
#include "tests/support/fake_phone.h"

namespace tests {
namespace {

// Puts a double into a place of the phone.
template <class Interface>
struct Put {
  // The phone's own pointer, by reference, so that the assignment below reaches the phone and not
  // a copy.
  std::unique_ptr<Interface>& place;

  // Fake is deduced from the reference being initialized. The member FakeDevice& device, given
  // Put{phone.device}, makes a FakeDevice in that slot without naming the type again. Fake must
  // derive from Interface and have a default constructor.
  template <class Fake>
  operator Fake&() const {
    auto fake = std::make_unique<Fake>();
    // Taken before the move, which empties the local pointer. The object keeps its heap address,
    // so the reference holds until the phone replaces or destroys the double.
    Fake& placed = *fake;
    // The assignment destroys the service that the slot held before, so pointers taken to that one
    // earlier are left dangling.
    place = std::move(fake);
    return placed;
  }
};

}  // namespace

LoggedEvent::LoggedEvent(std::string name, const engine::EventParameters& given,
                         std::optional<double> value)
    : name(std::move(name)), value(value), parameters(given) {}

void FakeDevice::Vibrate(int milliseconds) { vibrations.push_back(milliseconds); }

bool FakePermissions::IsGranted(engine::Permission permission) {
  return granted.contains(permission);
}

void FakePermissions::Request(engine::Permission permission, Answer<bool> answer) {
  // Leaves granted alone. A test that answers true must also insert the permission there, or
  // IsGranted goes on returning false.
  requests.push_back({permission, answer});
}

bool FakeBrowser::Open(const std::string& address) {
  opened.push_back(address);
  return true;
}

bool FakeSharing::ShareText(const std::string& title, const std::string& text) {
  return Keep({"text", title, text});
}

bool FakeSharing::SharePicture(const std::string& title, const std::string& file) {
  return Keep({"picture", title, file});
}

bool FakeSharing::ShareTextWith(const std::string& package, const std::string& text) {
  // Keep runs only for an installed package. Otherwise the game gets false and shared has no entry
  // of the attempt.
  return installed.contains(package) && Keep({package, "", text});
}

bool FakeSharing::WriteMail(const std::string& subject, const std::string& recipient) {
  return Keep({"mail", subject, recipient});
}

bool FakeSharing::Keep(Shared what) {
  shared.push_back(std::move(what));
  return true;
}

void FakeNotifications::RegisterChannel(const engine::NotificationChannel& channel) {
  channels.push_back(channel);
}

int FakeNotifications::Schedule(int id, const engine::Notification& notification) {
  // An id below 1 is replaced by 1000 plus the number of scheduled notifications: 1000 when there
  // are none, 1002 when there are two. An id from 1 up is kept, and using it again replaces the
  // earlier notification.
  if (id < 1) id = 1000 + static_cast<int>(scheduled.size());
  scheduled[id] = notification;
  return id;
}

void FakeNotifications::CancelAllScheduled() { scheduled.clear(); }

void FakeHttp::Get(const std::string& url, const Limits&, Answer<engine::HttpResponse> answer) {
  gets.push_back({url, answer});
}

engine::Audio::Voice FakeAudio::Play(const engine::Sound& sound, float volume, bool) {
  // Voice 0 stands for a sound that did not start. Real voices begin at 1, because the name is
  // pushed before the length of played is taken.
  if (!sound) return 0;
  played.push_back(sound->name);
  // The third sound gets voice 3. Clearing played in a test starts the numbers over, while playing
  // may still hold the old ones.
  playing[static_cast<Voice>(played.size())] = volume;
  // Sounds end, and a whole game makes thousands.
  constexpr size_t kMostAtOnce = 100;
  // The map is ordered by voice, so its first entry is the oldest sound. If none was stopped, the
  // 101st sound drops voice 1, and IsPlaying(1) turns false.
  if (playing.size() > kMostAtOnce) playing.erase(playing.begin());
  return static_cast<Voice>(played.size());
}

void FakeAudio::Stop(Voice voice) { playing.erase(voice); }

void FakeAudio::SetVolume(Voice voice, float volume) {
  // Without the check, operator[] would insert a stopped or dropped voice, and IsPlaying would
  // report it again.
  if (playing.contains(voice)) playing[voice] = volume;
}

bool FakeAudio::IsPlaying(Voice voice) { return playing.contains(voice); }

void FakeAds::Initialize(Answer<> answer) { initializing.push_back(answer); }

std::unique_ptr<engine::Ad> FakeAds::MakeRewarded(const std::string& unitId) {
  return Make("rewarded", unitId);
}

std::unique_ptr<engine::Ad> FakeAds::MakeInterstitial(const std::string& unitId) {
  return Make("interstitial", unitId);
}

std::unique_ptr<engine::Ad> FakeAds::MakeBanner(const std::string& unitId) {
  return Make("banner", unitId);
}

std::unique_ptr<engine::Ad> FakeAds::Make(const std::string& kind, const std::string& unitId) {
  auto ad = std::make_unique<FakeAd>();
  ad->kind = kind;
  ad->unitId = unitId;
  // Keeps an engine::Ref and no ownership. The caller gets the unique_ptr and decides how long the
  // ad lives.
  made.push_back(*ad);
  return ad;
}

void FakeAnalytics::LogEvent(const std::string& name, const engine::EventParameters& parameters) {
  events.emplace_back(name, parameters);
}

std::optional<std::string> FakeAttribution::Campaign() { return campaign; }
void FakeAttribution::RequestAdvertisingId(Answer<std::string> id) { idRequests.push_back(id); }
void FakeAttribution::Track(const std::string& eventToken) { tracked.push_back(eventToken); }

void FakeAttribution::TrackRevenue(const std::string& eventToken, const Revenue& revenue) {
  revenues.emplace_back(eventToken, revenue);
}

void FakeAttribution::TrackAdRevenue(const std::string& source, double amount,
                                     const std::string& currency) {
  adRevenues.push_back({source, amount, currency});
}

void FakeDeepLinks::MakeShortUrl(const engine::LinkData& data, Answer<engine::ShortUrl> made) {
  urls.push_back({data, made});
}

void FakeBackend::Initialize(Answer<bool> available) { initializing.push_back(available); }

void FakeBackend::FetchFlags(const std::map<std::string, bool>& defaults, Answer<bool> done) {
  fetches.push_back({defaults, done});
}

// An unknown flag is false, and testing contains first keeps operator[] from adding it. The
// defaults given to FetchFlags stay with that request and are not consulted here.
bool FakeBackend::Flag(const std::string& name) { return flags.contains(name) && flags[name]; }

void FakeBackend::MakeShortLink(const engine::ShortLinkRequest& request, Answer<std::string> link) {
  links.push_back({request, link});
}

void FakeBackend::LogEvent(const std::string& name, const engine::EventParameters& parameters) {
  events.emplace_back(name, parameters);
}

void FakeReview::Prepare(Answer<bool> ready) { prepared.push_back(ready); }
void FakeReview::Show(Answer<> done) { shown.push_back(done); }

void FakeSocial::Initialize(Answer<> done) { initializing.push_back(done); }
bool FakeSocial::IsLoggedIn() { return token.has_value(); }
std::optional<engine::SocialToken> FakeSocial::Token() { return token; }

void FakeSocial::LogIn(const std::vector<std::string>& permissions,
                       Answer<engine::SocialResult> result) {
  logins.push_back({permissions, result});
}

void FakeSocial::LogOut() {
  ++logouts;
  // IsLoggedIn and Token both read this field, so the game is logged out as soon as the call
  // returns.
  token.reset();
}

void FakeSocial::Get(const std::string& path, Answer<engine::SocialResult> result) {
  gets.push_back({path, result});
}

void FakeSocial::SendAppRequest(const engine::AppRequest& request,
                                Answer<engine::AppRequestResult> result) {
  appRequests.push_back({request, result});
}

void FakeSocial::LogEvent(const std::string& name, std::optional<double> value,
                          const engine::EventParameters& parameters) {
  events.emplace_back(name, parameters, value);
}

void FakeStore::Initialize(const std::vector<std::string>& ids, Answer<bool> open) {
  initializing.push_back({ids, open});
}

void FakeStore::Fetch(const std::vector<std::string>& ids, Answer<bool> done) {
  fetches.push_back({ids, done});
}

// No purchase follows by itself. A test that wants one puts it into unconfirmed.
void FakeStore::Buy(const std::string& productId) { bought.push_back(productId); }

void FakeStore::Confirm(const std::string& productId) {
  confirmed.push_back(productId);
  // One call removes all held purchases of the product. An id that is not held is still logged in
  // confirmed.
  std::erase_if(unconfirmed, [&](const auto& held) { return held.productId == productId; });
}

std::vector<engine::Purchase> FakeStore::Unconfirmed() { return unconfirmed; }

bool FakeSupport::Install(const Account& account) {
  installed.push_back(account);
  return true;
}

void FakeSupport::LogIn(const Customer& customer) { customers.push_back(customer); }
void FakeSupport::ShowQuestions(const Options& options) { shown.push_back(options); }

void FakeVideoLinks::Resolve(const std::string& link, Answer<std::string> id,
                             Answer<std::string> stream) {
  resolving.push_back({link, id, stream});
}

FakeParticipant& FakeVoiceChannel::Join(const std::string& name, bool isSelf) {
  auto& joined = *participants.emplace_back(std::make_unique<FakeParticipant>());
  joined.name = name;
  joined.channel = id;
  joined.isSelf = isSelf;
  // Raised once the participant is filled in and listed, so a listener that calls Participants
  // finds it complete.
  participantAdded.Raise(joined);
  return joined;
}

void FakeVoiceChannel::Speak(FakeParticipant& who, bool speaking) {
  // Set before the signal, so that a listener asking IsSpeaking gets the new value.
  who.speaking = speaking;
  speakingChanged.Raise(who);
}

void FakeVoiceChannel::Leave(FakeParticipant& who) {
  // Tells after the signal whether this channel still exists. If a listener deleted it,
  // participants is gone too and must not be touched.
  engine::Ref<FakeVoiceChannel> self(*this);
  // Raised while the participant is alive and still listed, so listeners can read its name. The
  // erasure afterwards destroys it, and the caller's reference with it.
  participantRemoved.Raise(who);
  if (self) std::erase_if(participants, [&](const auto& other) { return other.get() == &who; });
}

void FakeVoiceChannel::Connect(const Connection& connection, Answer<std::string> error) {
  connects.push_back({connection, error});
}

std::vector<engine::VoiceParticipant*> FakeVoiceChannel::Participants() {
  std::vector<engine::VoiceParticipant*> all;
  // The pointers are borrowed: the channel keeps ownership, and a pointer ends when its
  // participant leaves.
  for (auto& participant : participants) all.push_back(participant.get());
  return all;
}

void FakeVoiceLogin::Become(engine::VoiceState newState) {
  state = newState;
  stateChanged.Raise(newState);
}

void FakeVoiceLogin::LogIn(const std::string& server, const std::string& token,
                           Answer<std::string> error) {
  attempts.push_back({{server, token}, error});
}

engine::VoiceChannel& FakeVoiceLogin::Channel(const engine::VoiceChannelId& id) {
  for (auto& channel : channels) {
    // An id that was asked for before gives the same channel back, with its log and participants.
    // A new id makes an empty channel.
    if (channel->id == id) return *channel;
  }
  auto& made = *channels.emplace_back(std::make_unique<FakeVoiceChannel>());
  made.id = id;
  return made;
}

std::vector<engine::VoiceChannel*> FakeVoiceLogin::Channels() {
  std::vector<engine::VoiceChannel*> all;
  for (auto& channel : channels) all.push_back(channel.get());
  return all;
}

void FakeVoiceLogin::DeleteChannel(const engine::VoiceChannelId& id) {
  // Destroys the channel together with its participants and raises nothing. References from
  // Channel to it end here, and asking for the id again makes a new one.
  std::erase_if(channels, [&](const auto& channel) { return channel->id == id; });
}

engine::VoiceLogin& FakeVoiceClient::Login(const engine::VoiceAccount& account) {
  for (auto& login : logins) {
    if (login->account == account) return *login;
  }
  auto& made = *logins.emplace_back(std::make_unique<FakeVoiceLogin>());
  made.account = account;
  return made;
}

std::unique_ptr<engine::VoiceClient> FakeVoice::MakeClient() {
  auto client = std::make_unique<FakeVoiceClient>();
  clients.push_back(client.get());
  return client;
}

FakePhone::FakePhone(engine::World& world) : FakePhone(*world.phone) {}

// The slots are filled in the order in which the header declares the members. Make the FakePhone
// before game code keeps pointers to the services, since those are replaced here.
FakePhone::FakePhone(engine::Phone& phone)
    : device(Put{phone.device}),
      reachability(Put{phone.reachability}),
      permissions(Put{phone.permissions}),
      browser(Put{phone.browser}),
      sharing(Put{phone.sharing}),
      notifications(Put{phone.notifications}),
      calls(Put{phone.calls}),
      http(Put{phone.http}),
      audio(Put{phone.audio}),
      ads(Put{phone.ads}),
      analytics(Put{phone.analytics}),
      attribution(Put{phone.attribution}),
      deepLinks(Put{phone.deepLinks}),
      backend(Put{phone.backend}),
      review(Put{phone.review}),
      social(Put{phone.social}),
      store(Put{phone.store}),
      support(Put{phone.support}),
      videoLinks(Put{phone.videoLinks}),
      voice(Put{phone.voice}) {}

}  // namespace tests
