/*
 * Sends the phone's HTTP requests to a local server and to a host whose name lookup hangs, and
 * checks that they end in a usable answer, an error or silence. Download() starts one request and
 * runs frames until the callback has stored a response. Answer() maps paths to good, redirected,
 * oversized and truncated replies. The second test has a server that withholds its reply, to show
 * that a time limit, a lost owner and a closing world each put an end to waiting.
 */
#include "engine/phone/downloads.h"

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>

#include <chrono>
#include <string_view>
#include <thread>

#include "engine/phone.h"
#include "tests/support/harness.h"
#include "tests/support/http_server.h"

// The name server says nothing about one of the hosts.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints,
                           addrinfo** found) {
  // RTLD_NEXT finds the next definition in load order after this one, so other hosts are still
  // resolved by the system.
  static auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  // A null name has to be caught first, because a string_view can't be built from null.
  if (!name || std::string_view(name) != "silent.example") return real(name, service, hints, found);
  std::this_thread::sleep_for(std::chrono::seconds(20));
  return EAI_AGAIN;
}

namespace tests {
namespace {

using engine::HttpResponse;

struct Owner : engine::Target {
  ~Owner() override = default;
};

// Runs frames in real time until there is an answer.
HttpResponse Download(Harness& game, const std::string& url,
                      const engine::Http::Limits& limits = {.bytes = 1000, .seconds = 5}) {
  Owner owner;
  std::optional<HttpResponse> response;
  game.world.phone->http->Get(url, limits, {owner, [&](const auto& given) { response = given; }});
  // 2000 waits of 5 ms take at least 10 seconds, so the default limit of 5 seconds runs out first.
  for (int i = 0; i < 2000 && !response; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    game.Run();
  }
  return response.value_or(HttpResponse{-1, "", "no answer"});
}

std::string Answer(const std::string& path) {
  if (path == "/here") return HttpServer::Page("found");
  if (path == "/moved") return HttpServer::Page("", "302 Found", "Location: /here\r\n");
  if (path == "/loop") return HttpServer::Page("", "302 Found", "Location: /loop\r\n");
  if (path == "/file") return HttpServer::Page("", "302 Found", "Location: file:///etc/passwd\r\n");
  // One byte more than the default limit of 1000.
  if (path == "/large") return HttpServer::Page(std::string(1001, 'x'));
  // Does not say how long it is.
  if (path == "/endless") return "HTTP/1.1 200 OK\r\n\r\n" + std::string(100'000, 'x');
  // Promises 100 bytes and sends 5, which must not pass for a complete page.
  if (path == "/cut") return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nshort";
  return HttpServer::Page("no such page", "404 Not Found");
}

TEST(Downloads, GiveThePageOrSayWhatWentWrong) {
  HttpServer server(&Answer);
  Harness game;
  for (const char* path : {"/here", "/moved"}) {
    HttpResponse response = Download(game, server.Address() + path);
    EXPECT_TRUE(response.IsOk()) << path << response.error;
    EXPECT_EQ(response.body, "found");
  }
  // A 404 is an answer and not a failed transfer: the error stays empty, yet IsOk() is false.
  HttpResponse missing = Download(game, server.Address() + "/missing");
  EXPECT_EQ(missing.status, 404);
  EXPECT_FALSE(missing.IsOk());
  EXPECT_EQ(missing.error, "");
  for (const char* path : {"/loop", "/file", "/large", "/endless", "/cut"}) {
    HttpResponse response = Download(game, server.Address() + path);
    EXPECT_NE(response.error, "") << path;
    EXPECT_EQ(response.body, "") << path;
  }
  EXPECT_NE(Download(game, "file:///etc/passwd").error, "");
  EXPECT_NE(Download(game, "http://127.0.0.1:1/").error, "");
  EXPECT_NE(Download(game, "").error, "");
}

TEST(Downloads, EndWithTheirOwnerTheirTimeAndTheWorld) {
  using Clock = std::chrono::steady_clock;
  // Declared before the server so that it outlives the handler that reads it.
  std::atomic<bool> stop = false;
  HttpServer server([&](const std::string&) {
    while (!stop) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return std::string();
  });
  auto begin = Clock::now();
  {
    Harness game;
    Owner waiting;
    game.world.phone->http->Get("http://silent.example/", {waiting, [](const auto&) {}});
    EXPECT_NE(Download(game, server.Address(), {.bytes = 10, .seconds = 0.2}).error, "");

    auto owner = std::make_unique<Owner>();
    bool answered = false;
    game.world.phone->http->Get(server.Address(), {*owner, [&](const auto&) { answered = true; }});
    // The request is under way when its owner goes, so its callback must stay silent in the frame
    // that follows.
    owner.reset();
    Owner other;
    game.world.phone->http->Get(server.Address(), {other, [&](const auto&) { answered = true; }});
    game.Run();
    EXPECT_FALSE(answered);
  }
  // The world was destroyed with requests still open. Had it waited for the 20-second lookup, this
  // bound would be broken.
  EXPECT_LT(Clock::now() - begin, std::chrono::seconds(5));
  stop = true;
}

}  // namespace
}  // namespace tests
