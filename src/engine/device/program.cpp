#include "engine/device/program.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <thread>

namespace engine {
namespace {

// How the new program begins: silent, without our open files, and apart from our terminal, so that
// a browser we opened outlives an interrupt there.
class Beginning {
 public:
  // What it writes goes to a file that is open here, or nowhere.
  explicit Beginning(int output = -1) {
    posix_spawn_file_actions_init(&_files);
    for (const int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
      posix_spawn_file_actions_addopen(&_files, stream, "/dev/null", O_RDWR, 0);
    if (output >= 0) posix_spawn_file_actions_adddup2(&_files, output, STDOUT_FILENO);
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

// Waits for the program's end, so that it does not stay in the system's list for ever. True when it
// went well, or was interrupted.
bool Reap(pid_t process) {
  int status = 0;
  while (waitpid(process, &status, 0) < 0)
    if (errno != EINTR) return false;
  return status == 0 || WTERMSIG(status) == SIGINT;
}

std::optional<pid_t> Spawn(const std::string& name, const std::vector<std::string>& arguments,
                           const Beginning& beginning) {
  std::vector<char*> texts{const_cast<char*>(name.c_str())};
  for (const std::string& argument : arguments)
    texts.push_back(const_cast<char*>(argument.c_str()));
  texts.push_back(nullptr);
  pid_t process = 0;
  if (posix_spawnp(&process, name.c_str(), beginning.Files(), beginning.Attributes(), texts.data(),
                   environ) != 0)
    return std::nullopt;
  return process;
}

// A program that runs, and where it can be heard.
struct Talk {
  pid_t Process;
  int Output;
};

std::optional<Talk> SpawnTalking(const std::string& name,
                                 const std::vector<std::string>& arguments) {
  int ends[2];
  if (pipe2(ends, O_CLOEXEC) != 0) return std::nullopt;
  const auto process = Spawn(name, arguments, Beginning(ends[1]));
  close(ends[1]);
  if (process) return Talk{*process, ends[0]};
  close(ends[0]);
  return std::nullopt;
}

std::optional<std::string> HearToTheEnd(const Talk& program) {
  std::string output;
  char part[256];
  for (ssize_t length = 1; length != 0;) {
    length = read(program.Output, part, sizeof part);
    if (length > 0)
      output.append(part, static_cast<std::size_t>(length));
    else if (length < 0 && errno != EINTR)
      break;
  }
  close(program.Output);
  if (!Reap(program.Process)) return std::nullopt;
  return output;
}

// Interrupts a program at its own end. Its number may be another's by then; this handle never is.
class Interrupter {
 public:
  explicit Interrupter(pid_t process) : _handle(int(syscall(SYS_pidfd_open, process, 0))) {}
  ~Interrupter() {
    syscall(SYS_pidfd_send_signal, _handle, SIGINT, nullptr, 0);
    close(_handle);
  }
  Interrupter(const Interrupter&) = delete;

 private:
  const int _handle;
};

}  // namespace

bool StartProgram(const std::string& name, const std::vector<std::string>& arguments) {
  const auto process = Spawn(name, arguments, Beginning());
  if (process) std::thread(Reap, *process).detach();
  return process.has_value();
}

std::shared_ptr<void> StartProgram(const std::string& name,
                                   const std::vector<std::string>& arguments,
                                   std::function<void(std::optional<std::string>)> onEnd) {
  const auto program = SpawnTalking(name, arguments);
  if (!program) return nullptr;
  auto interrupter = std::make_shared<Interrupter>(program->Process);
  std::thread([program, onEnd = std::move(onEnd)] { onEnd(HearToTheEnd(*program)); }).detach();
  return interrupter;
}

std::optional<std::string> OutputOf(const std::string& name,
                                    const std::vector<std::string>& arguments) {
  const auto program = SpawnTalking(name, arguments);
  return program ? HearToTheEnd(*program) : std::nullopt;
}

}  // namespace engine
