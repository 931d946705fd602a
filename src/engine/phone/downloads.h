#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/phone/http.h"

namespace engine {

// All downloads, on one thread of their own. It starts with the first one.
class Downloads final : public Http {
 public:
  Downloads() = default;
  // What still runs is given up, without an answer.
  ~Downloads() override;

  using Http::Get;
  void Get(const std::string& url, const Limits& limits, Answer<HttpResponse> done) override;

 private:
  struct Transfer;
  using Transfers = std::vector<std::shared_ptr<Transfer>>;

  void Run();
  void Begin(const Transfers& asked);
  void Finish();
  void DropUnwanted();

  const std::shared_ptr<MainThread> mainThread_ = MainThread::Current();
  std::mutex lock_;
  Transfers asked_;
  std::atomic<bool> ending_ = false;
  // Shared with the question to the main thread whether somebody still waits.
  std::shared_ptr<std::atomic<bool>> asking_ = std::make_shared<std::atomic<bool>>(false);
  // Only the thread uses these.
  Transfers running_;
  void* curl_ = nullptr;
  std::thread thread_;
};

}  // namespace engine
