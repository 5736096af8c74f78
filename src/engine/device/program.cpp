#include "engine/device/program.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <thread>

namespace engine {
namespace {

// How the new program begins: silent, without our open files, and apart from our terminal, so that
// a browser we opened outlives an interrupt there.
class Beginning {
 public:
  Beginning() {
    posix_spawn_file_actions_init(&_files);
    for (const int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
      posix_spawn_file_actions_addopen(&_files, stream, "/dev/null", O_RDWR, 0);
    posix_spawn_file_actions_addclosefrom_np(&_files, STDERR_FILENO + 1);
    posix_spawnattr_init(&_attributes);
    posix_spawnattr_setflags(&_attributes, POSIX_SPAWN_SETSID);
  }
  ~Beginning() {
    posix_spawn_file_actions_destroy(&_files);
    posix_spawnattr_destroy(&_attributes);
  }
  Beginning(const Beginning&) = delete;

  const posix_spawn_file_actions_t* Files() const { return &_files; }
  const posix_spawnattr_t* Attributes() const { return &_attributes; }

 private:
  posix_spawn_file_actions_t _files;
  posix_spawnattr_t _attributes;
};

// Waits for the program's end, so that it does not stay in the system's list for ever.
void Reap(pid_t process) {
  while (waitpid(process, nullptr, 0) < 0 && errno == EINTR) continue;
}

}  // namespace

bool StartProgram(const std::string& name, const std::vector<std::string>& arguments) {
  std::vector<char*> texts{const_cast<char*>(name.c_str())};
  for (const std::string& argument : arguments)
    texts.push_back(const_cast<char*>(argument.c_str()));
  texts.push_back(nullptr);

  const Beginning beginning;
  pid_t process = 0;
  if (posix_spawnp(&process, name.c_str(), beginning.Files(), beginning.Attributes(), texts.data(),
                   environ) != 0)
    return false;
  std::thread(Reap, process).detach();
  return true;
}

}  // namespace engine
