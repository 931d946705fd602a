#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/bundle.h"
#include "engine/component.h"
#include "engine/phone/answer.h"
#include "engine/phone/http.h"
#include "engine/worker.h"

namespace engine {

// Downloads bundles from one server and keeps them on disk. What was kept is used as long as the
// server's list has the same digest for it. Destroying it gives up what is on its way; bundles that
// were handed out stay with their holders.
class Bundles : public Target {
 public:
  using Got = Answer<std::shared_ptr<const Bundle>>;

  // Below the address there is a folder for each kind of device. It begins with "https:", or is on
  // this machine. The owner's timers are used.
  Bundles(Component& owner, const std::string& address);
  ~Bundles() override;

  // Fetches the list of bundles anew; the last one serves when that fails. Without any, the server
  // is asked until it has given one, and the answer waits for that. It is false, and comes at once,
  // when the address can't be trusted.
  void Initialize(Answer<bool> done);
  // None when there is no such bundle or it can't be had.
  void Get(const std::string& name, Got got);

 private:
  struct Wanted {
    std::vector<Got> waiting;
    int tries = 0;
  };

  void UseManifest(const HttpResponse& response, const Answer<bool>& done);
  void DeleteOld();
  // From the disk, otherwise from the server.
  void Load(const std::string& name);
  void Download(const std::string& name);
  void Open(const std::string& name, const std::string& archive);
  void Deliver(const std::string& name, std::shared_ptr<const Bundle> bundle);

  const Ref<Component> owner_;
  std::string address_;
  // Where this server's bundles are kept, by digest.
  std::string folder_;
  BundleManifest manifest_;
  std::map<std::string, std::weak_ptr<const Bundle>> loaded_;
  std::map<std::string, Wanted> wanted_;
  // Last, so that its work ends before all else.
  Worker worker_;
};

}  // namespace engine
