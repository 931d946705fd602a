#pragma once

#include <memory>
#include <string>

namespace engine {

class Ads;
class Analytics;
class Attribution;
class Browser;
class CallMonitor;
class DeepLinks;
class DeviceFacts;
class Http;
class MobileBackend;
class Notifications;
class Permissions;
class Reachability;
class ReviewPrompt;
class SharingApps;
class SocialNetwork;
class Store;
class SupportDesk;
class VideoLinks;
class Voice;

// The phone and the outside services, each behind one small interface of engine/phone/. Here they
// do what a desktop can, and otherwise answer that they are not available. Tests put doubles in
// their place: world.phone->ads = std::make_unique<FakeAds>().
class Phone {
 public:
  Phone();
  ~Phone();
  void UseDesktop();

  // The link that started the application: --link.
  std::string startLink;

  // The phone itself.
  std::unique_ptr<DeviceFacts> device;
  std::unique_ptr<Reachability> reachability;
  std::unique_ptr<Permissions> permissions;
  std::unique_ptr<Browser> browser;
  std::unique_ptr<SharingApps> sharing;
  std::unique_ptr<Notifications> notifications;
  std::unique_ptr<CallMonitor> calls;
  std::unique_ptr<Http> http;

  // Services.
  std::unique_ptr<Ads> ads;
  std::unique_ptr<Analytics> analytics;
  std::unique_ptr<Attribution> attribution;
  std::unique_ptr<DeepLinks> deepLinks;
  std::unique_ptr<MobileBackend> backend;
  std::unique_ptr<ReviewPrompt> review;
  std::unique_ptr<SocialNetwork> social;
  std::unique_ptr<Store> store;
  std::unique_ptr<SupportDesk> support;
  std::unique_ptr<VideoLinks> videoLinks;
  std::unique_ptr<Voice> voice;
};

}  // namespace engine
