#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/device/http_client.h"

namespace core {

// Names of headers are the same in any case.
struct NoCaseLess {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const;
};
using WebHeaders = std::map<std::string, std::string, NoCaseLess>;
// Those that go out keep their order.
using WebHeaderList = std::vector<std::pair<std::string, std::string>>;

// The most bytes that a body may have, once it is unpacked.
inline constexpr std::uint64_t LargestAnswer = 1 << 20;
inline constexpr std::uint64_t LargestPackage = engine::HttpRequest::LargestBody;

// What goes out, and what comes back.
struct WebQuestion {
  engine::HttpMethod Type = engine::HttpMethod::Get;
  std::string Url;
  WebHeaderList Headers;
  std::optional<engine::Bytes> Data;
  int TimeOut = 0;
  std::uint64_t LargestBody = LargestAnswer;
};
struct WebAnswer {
  long Status = 0;
  WebHeaders Headers;
  engine::Bytes Body;  // unpacked
  std::string Error;   // empty when all went well
};

// An exchange under way. "http" and "https" lead into the network, "game://" into the folder
// "online" of the game's own content, which is answered from as a server would. Addresses come from
// servers too: no other one leads anywhere.
class WebTransfer {
 public:
  static std::unique_ptr<WebTransfer> Start(WebQuestion question);
  // Whether it is worth asking: the game's own files are there without a network.
  static bool IsReachable(std::string_view url);
  virtual ~WebTransfer() = default;  // aborts what still runs

  virtual bool IsDone() const = 0;
  virtual WebAnswer TakeAnswer() = 0;  // once it is done
  virtual float DownloadProgress() const = 0;
  virtual float UploadProgress() const = 0;
  virtual std::uint64_t DownloadedBytes() const = 0;
};

}  // namespace core
