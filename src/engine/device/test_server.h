#pragma once
// For tests: a server that the test itself plays, byte by byte and at the moment it likes.
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdlib>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

// The tests talk to this machine, whatever the player's desktop sends its requests through.
inline const int IsDirect = setenv("no_proxy", "*", 1);

// The server's end of one connection. Requests run beside the test.
class Connection {
 public:
  explicit Connection(int socket) : _socket(socket) {}
  ~Connection() { Close(); }
  Connection(Connection&& other) noexcept : _socket(std::exchange(other._socket, -1)) {}

  std::string ReadHead() {
    std::string head;
    char c;
    while (!head.ends_with("\r\n\r\n") && recv(_socket, &c, 1, 0) == 1) head += c;
    return head;
  }
  std::string Read(std::size_t size) {
    std::string data(size, 0);
    const ssize_t count = recv(_socket, data.data(), size, MSG_WAITALL);
    data.resize(count > 0 ? count : 0);
    return data;
  }
  // True when the other side hangs up, rather than keeping us waiting.
  bool IsLeft() {
    char c;
    return recv(_socket, &c, 1, 0) == 0;
  }
  void Write(std::string_view data) { send(_socket, data.data(), data.size(), MSG_NOSIGNAL); }
  void Close() {
    if (_socket >= 0) close(_socket);
    _socket = -1;
  }

 private:
  int _socket;
};

class Server {
 public:
  Server() {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    // No test waits longer than this, even when what it waits for never comes.
    const timeval patience{5, 0};
    setsockopt(_socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof(patience));
    bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
    listen(_socket, 8);
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    _url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
  }
  ~Server() { close(_socket); }
  Server(const Server&) = delete;

  std::string Url(std::string_view path) const { return _url + std::string(path); }
  Connection Accept() {
    const int socket = accept(_socket, nullptr, nullptr);
    const timeval patience{5, 0};
    setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof(patience));
    return Connection(socket);
  }

 private:
  const int _socket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  std::string _url;
};

}  // namespace engine
