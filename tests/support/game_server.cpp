/*
 * Starts the server program as a child process, learns its ports from the first line it prints,
 * and points the settings at them. When it is driven, the time lies in memory shared with a forked
 * second game, and Pass sends it to the server through a socket that is the child's standard
 * input. Pass, JoinAsOther and LeaveAsOther need that mode, since times_ is null otherwise. Kill
 * and End both finish in Wait, which resets the state so that Start can follow.
 */
#include "tests/support/game_server.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <limits>
#include <new>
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

constexpr double kPatience = 60;
constexpr double kNotThere = std::numeric_limits<double>::infinity();

pid_t Spawn(std::vector<std::string> words, int input) {
  posix_spawn_file_actions_t output;
  posix_spawn_file_actions_init(&output);
  // Appending keeps the output of earlier runs, which Start skips by its length.
  posix_spawn_file_actions_addopen(&output, STDOUT_FILENO, OutputFile().c_str(),
                                   O_WRONLY | O_CREAT | O_APPEND, 0600);
  posix_spawn_file_actions_adddup2(&output, STDOUT_FILENO, STDERR_FILENO);
  // The copy made for standard input survives the exec, while both original ends are closed there
  // by SOCK_CLOEXEC.
  if (input >= 0) posix_spawn_file_actions_adddup2(&output, input, STDIN_FILENO);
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

GameServer::GameServer(bool isDriven, bool hasOffers)
    : begun_(RealTime()), begin_(begun_), hasOffers_(hasOffers) {
  if (isDriven) {
    void* shared =
        mmap(nullptr, sizeof(Times), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (shared == MAP_FAILED) throw std::runtime_error("no memory to share");
    times_ = new (shared) Times{0, kNotThere};
  }
  Start();
}

GameServer::~GameServer() {
  End();
  if (times_) {
    // An infinite time releases the other game if it is waiting in Pass. It has to be written
    // before the memory is unmapped.
    times_->own = kNotThere;
    munmap(times_, sizeof(Times));
  }
  for (const char* name : {"server_host", "server_port", "server_alt_port", "bundles_ludo"}) {
    engine::settings::Set(name, "");
  }
}

void GameServer::Start() {
  // Remembers where the old output ends, or a restart would take the ports from the previous run's
  // line.
  size_t before = Output().size();
  std::vector<std::string> words = {Program(),
                                    "--port",
                                    std::to_string(port_),
                                    "--bundles-port",
                                    std::to_string(bundlesPort_),
                                    "--folder",
                                    Folder(),
                                    "--heartbeat",
                                    times_ ? "0.5" : "0.05",
                                    "--time",
                                    std::to_string(UnixTime())};
  if (hasOffers_) words.push_back("--offers");
  int ends[2] = {-1, -1};
  if (times_) {
    words.push_back("--driven");
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) {
      throw std::runtime_error("no socket");
    }
    driver_ = ends[0];
    startedAt_ = Passed();
  }
  process_ = Spawn(std::move(words), ends[1]);
  // With this end closed here, a server that dies makes the read in Pass return instead of waiting
  // for ever.
  if (times_) close(ends[1]);
  // Waits for the whole line, as half of it could hold a port that is cut short.
  while (Output().find('\n', before) == std::string::npos) {
    // Zero means that it still runs. Otherwise it has been reaped, and its number must not be
    // signalled again.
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

double GameServer::Passed() const { return times_ ? times_->own.load() : RealTime() - begun_; }

double GameServer::UnixTime() const { return begin_ + Passed(); }

void GameServer::Pass(double seconds) {
  auto& own = isOther_ ? times_->other : times_->own;
  auto& other = isOther_ ? times_->own : times_->other;
  own = own + seconds;
  // If this game goes from 3 to 3.5 while the other is at 3, it waits until the other gets to 3.5.
  // An absent game is at infinity and holds up nobody.
  for (double end = RealTime() + kPatience; other < own; usleep(50)) {
    if (RealTime() > end) throw std::runtime_error("the other game stands still");
  }
  // Only the first game drives the server, and a paused one could not answer. Nothing is lost:
  // what is sent is the whole time since the start, so the next Pass catches up.
  if (isOther_ || !process_ || isPaused_) return;
  double now = Passed() - startedAt_;
  char done;
  if (write(driver_, &now, sizeof now) != sizeof now || read(driver_, &done, 1) != 1) {
    throw std::runtime_error("the server has ended: " + Output());
  }
}

void GameServer::JoinAsOther() {
  isOther_ = true;
  // Begins at the first game's time, so that neither has to make up for what went before.
  times_->other = times_->own.load();
}

void GameServer::LeaveAsOther() { times_->other = kNotThere; }

// Changes the settings only; Port() still gives the server's own port.
void GameServer::SetPort(int port) {
  engine::settings::Set("server_port", std::to_string(port));
  engine::settings::Set("server_alt_port", std::to_string(port));
}

void GameServer::Pause() {
  kill(process_, SIGSTOP);
  isPaused_ = true;
}

void GameServer::Continue() {
  kill(process_, SIGCONT);
  isPaused_ = false;
}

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
  isPaused_ = false;
  if (driver_ >= 0) close(std::exchange(driver_, -1));
  // A server ended by a signal gives -1. Without a process, status stays 0 and counts as a normal
  // end.
  return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

std::string GameServer::Folder() { return TemporaryData::Folder() + "/server"; }

void GameServer::Sell(const std::string& product, const std::string& token) {
  std::ofstream(Folder() + "/sold.txt", std::ios::app) << token << ' ' << product << '\n';
}

// Before the first start there is no file, which reads as empty.
std::string GameServer::Output() const { return engine::files::Read(OutputFile()).value_or(""); }

}  // namespace tests
