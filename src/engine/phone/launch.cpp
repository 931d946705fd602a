/*
 * Spawns a program found through PATH and collects children that ended earlier, so that they don't
 * pile up as zombies.
 */
#include "engine/phone/launch.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <mutex>

namespace engine {
namespace {

// Programs that ended leave their result until somebody asks for it.
void Forget(pid_t started) {
  static std::mutex lock;
  static std::vector<pid_t> running;
  std::lock_guard guard(lock);
  // waitpid gives 0 only while the child still runs; its id once it ended, or -1 on an error,
  // takes it off the list.
  std::erase_if(running, [](pid_t id) { return waitpid(id, nullptr, WNOHANG) != 0; });
  running.push_back(started);
}

}  // namespace

// The command needs at least the program's name. The child gets /dev/null as input and output but
// shares stderr.
bool Launch(const std::vector<std::string>& command) {
  std::vector<char*> arguments;
  for (const std::string& argument : command) {
    arguments.push_back(const_cast<char*>(argument.c_str()));
  }
  arguments.push_back(nullptr);

  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
  posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
  posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
  pid_t id = 0;
  int error = posix_spawnp(&id, arguments[0], &files, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&files);
  if (error == 0) Forget(id);
  return error == 0;
}

}  // namespace engine
