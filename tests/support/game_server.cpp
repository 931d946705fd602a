#include "tests/support/game_server.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <vector>

#include "engine/files.h"
#include "engine/settings.h"

namespace tests {
namespace {

double RealTime() {
  std::chrono::duration<double> now = std::chrono::system_clock::now().time_since_epoch();
  return now.count();
}

std::string OutputFile() { return TemporaryData::Folder() + "/server.txt"; }

std::string Program() {
  return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server";
}

pid_t Spawn(std::vector<std::string> words) {
  posix_spawn_file_actions_t output;
  posix_spawn_file_actions_init(&output);
  posix_spawn_file_actions_addopen(&output, STDOUT_FILENO, OutputFile().c_str(),
                                   O_WRONLY | O_CREAT | O_APPEND, 0600);
  posix_spawn_file_actions_adddup2(&output, STDOUT_FILENO, STDERR_FILENO);
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  pid_t process = 0;
  int error = posix_spawn(&process, arguments[0], &output, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&output);
  if (error) throw std::runtime_error("can't start " + words[0]);
  return process;
}

}  // namespace

GameServer::GameServer(double speed, bool hasOffers)
    : speed_(speed), started_(RealTime()), begin_(started_), hasOffers_(hasOffers) {
  Start();
}

GameServer::~GameServer() {
  End();
  for (const char* name : {"server_host", "server_port", "server_alt_port", "bundles_ludo"}) {
    engine::settings::Set(name, "");
  }
}

void GameServer::Start() {
  size_t before = Output().size();
  std::vector<std::string> words = {Program(),
                                    "--port",
                                    std::to_string(port_),
                                    "--bundles-port",
                                    std::to_string(bundlesPort_),
                                    "--folder",
                                    Folder(),
                                    "--heartbeat",
                                    std::to_string(0.05 * speed_),
                                    "--speed",
                                    std::to_string(speed_),
                                    "--time",
                                    std::to_string(UnixTime())};
  if (hasOffers_) words.push_back("--offers");
  process_ = Spawn(std::move(words));
  while (Output().find('\n', before) == std::string::npos) {
    if (waitpid(process_, nullptr, WNOHANG) != 0) {
      process_ = 0;
      throw std::runtime_error("the server does not start");
    }
    usleep(1000);
  }
  std::string line = Output().substr(before);
  if (std::sscanf(line.c_str(), "server: port %d, bundles on port %d", &port_, &bundlesPort_) !=
      2) {
    throw std::runtime_error(line);
  }
  engine::settings::Set("server_host", "localhost");
  SetPort(port_);
  engine::settings::Set("bundles_ludo",
                        "http://localhost:" + std::to_string(bundlesPort_) + "/bundles/");
}

double GameServer::UnixTime() const { return begin_ + (RealTime() - started_) * speed_; }

void GameServer::SetPort(int port) {
  engine::settings::Set("server_port", std::to_string(port));
  engine::settings::Set("server_alt_port", std::to_string(port));
}

void GameServer::Pause() { kill(process_, SIGSTOP); }

void GameServer::Continue() { kill(process_, SIGCONT); }

void GameServer::Kill() {
  if (process_) kill(process_, SIGKILL);
  Wait();
}

int GameServer::End() {
  if (!process_) return 0;
  // In this order: going on while it ends would hold up the search for leaks for ever.
  Continue();
  kill(process_, SIGTERM);
  return Wait();
}

int GameServer::Wait() {
  int status = 0;
  if (process_) waitpid(process_, &status, 0);
  process_ = 0;
  return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

std::string GameServer::Folder() { return TemporaryData::Folder() + "/server"; }

void GameServer::Sell(const std::string& product, const std::string& token) {
  std::ofstream(Folder() + "/sold.txt", std::ios::app) << token << ' ' << product << '\n';
}

std::string GameServer::Output() const { return engine::files::Read(OutputFile()).value_or(""); }

}  // namespace tests
