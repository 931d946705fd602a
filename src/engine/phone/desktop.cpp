/*
 * Implements the device side of the phone with what a desktop offers: environment variables,
 * network interfaces, the clipboard, xdg-open and the command line's link. UseDesktopDevice at the
 * end creates the objects and hands them to the phone. Sharing and links keep a reference to that
 * phone, through which mail goes to its browser and the start link is taken. Links are written by
 * MakeShortUrl and read back by ReadData in the same query form.
 */
#include "engine/phone/desktop.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <optional>
#include <utility>

#include "engine/address.h"
#include "engine/crypto.h"
#include "engine/files.h"
#include "engine/kept_word.h"
#include "engine/phone.h"
#include "engine/phone/browser.h"
#include "engine/phone/deep_links.h"
#include "engine/phone/desktop_notifications.h"
#include "engine/phone/device_facts.h"
#include "engine/phone/launch.h"
#include "engine/phone/permissions.h"
#include "engine/phone/reachability.h"
#include "engine/phone/sharing_apps.h"
#include "engine/settings.h"
#include "engine/world.h"

namespace engine {
namespace {

class DesktopFacts final : public DeviceFacts {
 public:
  std::string Identifier() override { return Word().Text(); }
  bool KeepsIdentifier() override { return Word().Keep(); }
  Platform GetPlatform() override { return Platform::kOther; }
  std::string AppVersion() override { return "1.0.0"; }
  std::string AppIdentifier() override { return settings::Get("app_identifier"); }
  std::string AppName() override { return "Pawnhall"; }
  // The first variable that is set and not empty decides, even when it names no two-letter
  // language: "de_DE.UTF-8" gives "de", while "C.UTF-8" is cut to "C" and gives "en".
  std::string Language() override {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
      const char* value = std::getenv(name);
      if (!value || !*value) continue;
      std::string locale = value;
      std::string language = locale.substr(0, locale.find_first_of("_.@"));
      return language.size() == 2 ? language : "en";
    }
    return "en";
  }
  std::string NetworkCountry() override { return {}; }
  void Vibrate(int) override {}

 private:
  // Created at the first use, so the data folder is not asked for before that. Both identifier
  // methods share this one object.
  KeptWord& Word() {
    if (!identifier_) identifier_.emplace(files::DataFolder() + "/device-id", 32);
    return *identifier_;
  }

  std::optional<KeptWord> identifier_;
};

class DesktopReachability final : public Reachability {
 public:
  bool IsReachable() override {
    auto now = std::chrono::steady_clock::now();
    // The answer is kept for a second, so frequent calls do not list the interfaces each time. The
    // steady clock keeps a change of the system time from stretching or cutting that second.
    if (now >= nextLook_) {
      reachable_ = IsServerHere() || HasAddress();
      nextLook_ = now + std::chrono::seconds(1);
    }
    return reachable_;
  }

 private:
  // A server on this machine needs no network.
  static bool IsServerHere() {
    std::string host = settings::Get("server_host");
    return host.empty() || host == "localhost" || host.starts_with("127.");
  }

  static bool HasAddress() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return false;
    bool found = false;
    for (ifaddrs* at = all; at; at = at->ifa_next) {
      // Loopback is left out because it runs without any network. An interface can also be listed
      // without an address, hence the null check before IsWide.
      bool up = (at->ifa_flags & IFF_RUNNING) && !(at->ifa_flags & IFF_LOOPBACK);
      found = found || (up && at->ifa_addr && IsWide(*at->ifa_addr));
    }
    freeifaddrs(all);
    return found;
  }

  // Link-local addresses are there without any network.
  static bool IsWide(const sockaddr& address) {
    if (address.sa_family == AF_INET) return true;
    if (address.sa_family != AF_INET6) return false;
    return !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6&>(address).sin6_addr);
  }

  bool reachable_ = false;
  std::chrono::steady_clock::time_point nextLook_;
};

// Desktops leave these decisions to the programs.
class DesktopPermissions final : public Permissions {
 public:
  bool IsGranted(Permission) override { return true; }
  // The answer is posted to the main thread, so the caller hears it in a later step and not inside
  // this call.
  void Request(Permission, Answer<bool> granted) override { granted(true); }
};

class DesktopBrowser final : public Browser {
 public:
  bool Open(const std::string& address) override {
    bool known =
        std::ranges::any_of(std::initializer_list<const char*>{"https:", "http:", "mailto:"},
                            [&](const char* scheme) { return address.starts_with(scheme); });
    // Refuses spaces and control characters. The parameter is unsigned so that the bytes of UTF-8
    // letters, negative where char is signed, count as above the space.
    bool clean = std::ranges::all_of(address, [](unsigned char c) { return c > ' ' && c != 127; });
    return known && clean && Launch({"xdg-open", address});
  }
};

class DesktopSharing final : public SharingApps {
 public:
  explicit DesktopSharing(Phone& phone) : phone_(phone) {}

  // There is no list of applications to choose from; the text can be pasted anywhere.
  bool ShareText(const std::string&, const std::string& text) override {
    // The clipboard belongs to SDL's video part, so without a window system started this returns
    // false. SDL reports success as 0.
    return SDL_WasInit(SDL_INIT_VIDEO) && SDL_SetClipboardText(text.c_str()) == 0;
  }
  bool OnlyCopies() override { return true; }
  bool SharePicture(const std::string&, const std::string& file) override {
    // The slash belongs to the prefix, so a neighbouring folder whose name merely begins like the
    // data folder's does not match.
    return file.starts_with(files::DataFolder() + "/") && Launch({"xdg-open", file});
  }
  bool ShareTextWith(const std::string&, const std::string&) override { return false; }
  bool WriteMail(const std::string& subject, const std::string& recipient) override {
    // The browser is looked up at each call, so one that was put in place later, such as a test's
    // double, is used. Encoding keeps spaces in the subject from being refused by Open.
    return phone_.browser->Open("mailto:" + PercentEncode(recipient) +
                                "?subject=" + PercentEncode(subject));
  }

 private:
  Phone& phone_;
};

class DesktopLinks final : public DeepLinks {
 public:
  explicit DesktopLinks(Phone& phone) : phone_(phone) {}

  void Initialize() override {
    if (phone_.startLink.empty()) return;
    // The exchange empties the start link, so a second Initialize does not report it again.
    Raise(opened, OpenedLink{{}, ReadData(std::exchange(phone_.startLink, {}))});
  }
  // Nothing shortens it, but `pawnhall --link` opens it.
  void MakeShortUrl(const LinkData& data, Answer<ShortUrl> made) override {
    std::string address = settings::Get("invite_address");
    std::string url = address.empty() ? "pawnhall://invite" : address;
    char before = '?';
    for (const auto& [key, value] : data) {
      url += before + PercentEncode(key) + "=" + PercentEncode(value);
      before = '&';
    }
    made({url, {}});
  }

 private:
  static LinkData ReadData(std::string_view link) {
    // The same link has the same id, as the service would give it.
    LinkData data{{"~id", crypto::Sha256(link).substr(0, 16)}};
    size_t query = link.find('?');
    if (query == link.npos) return data;
    // Keeps what lies between the question mark and the fragment: in "x?a=1#b" they stand at 1 and
    // 5, so three characters remain, "a=1". Without a fragment the count becomes huge, and substr
    // stops at the end of the text.
    link = link.substr(query + 1, link.find('#') - query - 1);
    while (!link.empty()) {
      std::string_view part = link.substr(0, link.find('&'));
      // The extra one skips the ampersand; the last part has none, and remove_prefix must not go
      // past the end.
      link.remove_prefix(std::min(link.size(), part.size() + 1));
      // Splits at the first equals sign, so "a=b=c" gives "b=c" for "a". A part without one is all
      // key, with an empty value. A repeated key keeps its last value.
      size_t equals = std::min(part.find('='), part.size());
      std::string_view value = part.substr(std::min(part.size(), equals + 1));
      data[PercentDecode(part.substr(0, equals))] = PercentDecode(value);
    }
    return data;
  }

  Phone& phone_;
};

}  // namespace

void UseDesktopDevice(Phone& phone) {
  phone.device = std::make_unique<DesktopFacts>();
  phone.reachability = std::make_unique<DesktopReachability>();
  phone.permissions = std::make_unique<DesktopPermissions>();
  phone.browser = std::make_unique<DesktopBrowser>();
  // The phone has to stay at its address for as long as these objects live, since this one and the
  // links refer to it.
  phone.sharing = std::make_unique<DesktopSharing>(phone);
  phone.notifications = std::make_unique<DesktopNotifications>();
  phone.deepLinks = std::make_unique<DesktopLinks>(phone);
}

}  // namespace engine
