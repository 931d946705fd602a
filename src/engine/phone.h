#pragma once

#include <memory>
#include <string>

namespace engine {

class Ads;
class Analytics;
class Attribution;
class Audio;
class Browser;
class CallMonitor;
class DeepLinks;
class DeviceFacts;
class Http;
class MobileBackend;
class Notifications;
class Permissions;
class Preferences;
class Reachability;
class ReviewPrompt;
class SharingApps;
class SocialNetwork;
class Store;
class SupportDesk;
class VideoLinks;
class Voice;
class Worker;

// The phone and the outside services, each behind one small interface of engine/phone/. Here they
// do what a desktop can, and otherwise answer that they are not available. Tests put doubles in
// their place: world.phone->ads = std::make_unique<FakeAds>().
class Phone {
 public:
  Phone();
  ~Phone();
  void UseDesktop();

  // The link that started the application: --link. Set it before the first scene.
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
  std::unique_ptr<Audio> audio;
  std::unique_ptr<Preferences> preferences;
  // Reads and writes files in the background, in the order in which it was asked.
  std::unique_ptr<Worker> fileWorker;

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

// The phone of the running world.
Phone& ThePhone();

}  // namespace engine
