/*
 * Runs HTTP downloads through one curl multi handle on a single thread. Get puts a transfer on
 * asked_ under lock_ and wakes the thread; Run moves it to running_, drives curl, answers what has
 * finished and drops what nobody waits for. Whether somebody still waits is asked on the main
 * thread, which marks transfers as unwanted for a later round. The destructor joins the thread
 * before it frees the multi handle.
 */
#include "engine/phone/downloads.h"

#include <curl/curl.h>

#include <algorithm>

namespace engine {
namespace {

// More transfers can be asked for; curl holds them back until a connection is free.
constexpr int kAtOnce = 24;
constexpr int kLookEveryMilliseconds = 250;

}  // namespace

// Shared by the download thread and the question posted to the main thread; whichever lets go last
// frees the handle. One writes unwanted while the other reads it, so it is atomic.
struct Downloads::Transfer {
  std::string url;
  Limits limits;
  Answer<HttpResponse> done;
  HttpResponse response;
  std::atomic<bool> unwanted = false;
  CURL* handle = nullptr;

  ~Transfer() { curl_easy_cleanup(handle); }

  // Returning less than size makes curl stop with CURLE_WRITE_ERROR, which End reports as too
  // large. With a limit of 10 and 8 bytes held, 2 more still fit, but 3 end the transfer.
  static size_t Receive(const char* data, size_t, size_t size, Transfer* self) {
    if (self->response.body.size() + size > self->limits.bytes) return 0;
    self->response.body.append(data, size);
    return size;
  }

  void Prepare() {
    handle = curl_easy_init();
    curl_easy_setopt(handle, CURLOPT_PRIVATE, this);
    curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    // What began safely must not go on in the clear.
    bool isSafe = url.starts_with("https:");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, isSafe ? "https" : "http,https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(limits.seconds * 1000));
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, 10L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // Whoever gives up a download does not wait for a name server that is silent.
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
  }

  // The status is kept even when the transfer failed, so a 200 cut off by the limit still has an
  // error and is not IsOk. A 404 leaves error empty and keeps its body.
  void End(CURLcode result) {
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    response.status = static_cast<int>(status);
    if (result != CURLE_OK) {
      response.error = result == CURLE_WRITE_ERROR ? "too large" : curl_easy_strerror(result);
      response.body.clear();
    }
    done(std::move(response));
  }
};

Downloads::~Downloads() {
  ending_ = true;
  if (!thread_.joinable()) return;
  // Without this an idle thread could sit in its poll for up to 60 seconds.
  curl_multi_wakeup(curl_);
  thread_.join();
  running_.clear();
  curl_multi_cleanup(curl_);
}

void Downloads::Get(const std::string& url, const Limits& limits, Answer<HttpResponse> done) {
  auto transfer = std::make_shared<Transfer>();
  transfer->url = url;
  transfer->limits = limits;
  transfer->done = std::move(done);
  if (!curl_) {
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (started != CURLE_OK) return transfer->done({0, {}, "no downloads"});
    curl_ = curl_multi_init();
    curl_multi_setopt(curl_, CURLMOPT_MAX_TOTAL_CONNECTIONS, long{kAtOnce});
    thread_ = std::thread([this] { Run(); });
  }
  {
    std::lock_guard lock(lock_);
    asked_.push_back(std::move(transfer));
  }
  curl_multi_wakeup(curl_);
}

void Downloads::Run() {
  while (!ending_) {
    Transfers asked;
    {
      std::lock_guard lock(lock_);
      asked.swap(asked_);
    }
    Begin(asked);
    int count = 0;
    curl_multi_perform(curl_, &count);
    Finish();
    DropUnwanted();
    curl_multi_poll(curl_, nullptr, 0, running_.empty() ? 60'000 : kLookEveryMilliseconds, nullptr);
  }
  // curl wants the easy handles taken out before they and the multi handle are freed.
  for (auto& transfer : running_) curl_multi_remove_handle(curl_, transfer->handle);
}

void Downloads::Begin(const Transfers& asked) {
  for (auto& transfer : asked) {
    transfer->Prepare();
    curl_multi_add_handle(curl_, transfer->handle);
    running_.push_back(transfer);
  }
}

void Downloads::Finish() {
  int left = 0;
  while (CURLMsg* message = curl_multi_info_read(curl_, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    // Copied out first, because removing the handle invalidates message.
    CURLcode result = message->data.result;
    CURL* handle = message->easy_handle;
    auto transfer = std::ranges::find(running_, handle, &Transfer::handle);
    curl_multi_remove_handle(curl_, handle);
    (*transfer)->End(result);
    running_.erase(transfer);
  }
}

void Downloads::DropUnwanted() {
  std::erase_if(running_, [this](const auto& transfer) {
    if (transfer->unwanted) curl_multi_remove_handle(curl_, transfer->handle);
    return transfer->unwanted.load();
  });
  // exchange sets the flag and tells its old value, so only one question is on its way at a time.
  // It may run after this object is gone, hence the shared copies.
  if (running_.empty() || asking_->exchange(true)) return;
  mainThread_->Post([transfers = running_, asking = asking_] {
    for (auto& transfer : transfers) transfer->unwanted = !transfer->done.IsWanted();
    *asking = false;
  });
}

}  // namespace engine
