#include "engine/device/http_worker.h"

#include <strings.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <mutex>
#include <thread>

#include "engine/base/worker.h"
#include "engine/device/address.h"
#include "engine/device/curl_library.h"

namespace engine {
namespace {

// Whoever comes to use it has looked whether it is there.
const CurlLibrary& Curl() { return *CurlLibrary::Get(); }

struct Free {
  void operator()(std::FILE* file) const { std::fclose(file); }
  void operator()(curl_slist* lines) const { Curl().slist_free_all(lines); }
};
using File = std::unique_ptr<std::FILE, Free>;
using HeaderLines = std::unique_ptr<curl_slist, Free>;

// The body as a stream, so that it can be read again after a redirect. Null when there is none, or
// when the file can't be read.
File OpenBody(const HttpOrder& order) {
  if (!order.BodyFile.empty()) return File(std::fopen(order.BodyFile.c_str(), "re"));
  if (order.Body.empty()) return nullptr;
  // Only read, though the function wants to be allowed more.
  return File(fmemopen(const_cast<std::uint8_t*>(order.Body.data()), order.Body.size(), "r"));
}

// The headers as they were given. The library would add a type of its own to a body, and wait for
// the server's consent before it sends a large one.
HeaderLines WriteHeaders(const HttpOrder& order) {
  HeaderLines lines;
  const auto append = [&](const std::string& line) {
    lines.reset(Curl().slist_append(lines.release(), line.c_str()));
  };
  append("Expect:");
  if (!FindHeader(order.Headers, "Content-Type")) append("Content-Type:");
  // The library takes "Name:" as "leave it out" and "Name;" as a header without a value.
  for (const auto& [name, value] : order.Headers)
    append(value.empty() ? name + ";" : name + ": " + value);
  return lines;
}

// One request on its way through the library.
class Transfer {
 public:
  Transfer(CURLM* network, HttpOrder order, std::shared_ptr<HttpExchange> exchange)
      : _network(network), _order(std::move(order)), _exchange(std::move(exchange)) {}
  ~Transfer() {
    Curl().multi_remove_handle(_network, _handle);
    Curl().easy_cleanup(_handle);
  }
  Transfer(const Transfer&) = delete;

  bool IsDone() const { return _exchange->IsDone(); }

  void Begin() {
    std::error_code error;
    _bodySize = _order.BodyFile.empty() ? _order.Body.size()
                                        : std::filesystem::file_size(_order.BodyFile, error);
    if (!error) _body = OpenBody(_order);
    if (error || (_bodySize > 0 && !_body))
      return _exchange->Finish({.Error = "Can't read " + _order.BodyFile.string()});
    _lines = WriteHeaders(_order);
    SetAddress();
    SetMethod();
    SetCallbacks();
    Curl().multi_add_handle(_network, _handle);
  }

  void End(CURLcode result) {
    if (result != CURLE_OK) return _exchange->Finish({.Error = Explain(result)});
    Curl().easy_getinfo(_handle, CURLINFO_RESPONSE_CODE, &_reply.Status);
    const bool isWhole = Unpack();
    // A refusal is one, whatever its body is like.
    if (_reply.Status >= 400)
      _reply.Error = _statusLine;
    else if (!isWhole)
      return _exchange->Finish({.Error = "The body is damaged or too large"});
    _exchange->Finish(std::move(_reply));
  }

 private:
  void Set(CURLoption option, auto value) { Curl().easy_setopt(_handle, option, value); }

  bool IsBound() const { return _order.IsBound || _bodySize > 0; }

  void SetAddress() {
    Set(CURLOPT_URL, _order.Url.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, 10L);
    Set(CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);
    // What may stay on this machine does, though others go through a proxy.
    const auto host = WebHostOf(_order.Url);
    if (IsBound() && host && host->IsThisMachine()) Set(CURLOPT_PROXY, "");
    // Whoever asks for the head only may well be told of a large body.
    if (_order.Method != HttpMethod::Head)
      Set(CURLOPT_MAXFILESIZE_LARGE, curl_off_t(_order.LargestBody));
    if (_order.Timeout > 0) {
      const double milliseconds = std::clamp(_order.Timeout * 1000, 1.0, 1e9);
      Set(CURLOPT_TIMEOUT_MS, static_cast<long>(milliseconds));
    }
    // Signals are the game's own, and a name server that does not answer holds up nobody else.
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L);
  }

  void SetMethod() {
    const auto size = static_cast<curl_off_t>(_bodySize);
    switch (_order.Method) {
      case HttpMethod::Get:
        break;
      case HttpMethod::Head:
        Set(CURLOPT_NOBODY, 1L);
        break;
      case HttpMethod::Post:
        Set(CURLOPT_POST, 1L);
        Set(CURLOPT_POSTFIELDSIZE_LARGE, size);
        break;
      case HttpMethod::Put:
        Set(CURLOPT_UPLOAD, 1L);
        Set(CURLOPT_INFILESIZE_LARGE, size);
        break;
      case HttpMethod::Delete:
        Set(CURLOPT_CUSTOMREQUEST, "DELETE");
        break;
    }
  }

  void SetCallbacks() {
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_ERRORBUFFER, _error);
    Set(CURLOPT_HTTPHEADER, _lines.get());
    Set(CURLOPT_PREREQFUNCTION, &CheckAddress);
    Set(CURLOPT_PREREQDATA, this);
    Set(CURLOPT_READFUNCTION, &ReadBody);
    Set(CURLOPT_READDATA, this);
    Set(CURLOPT_SEEKFUNCTION, &SeekBody);
    Set(CURLOPT_SEEKDATA, this);
    Set(CURLOPT_HEADERFUNCTION, &TakeHeader);
    Set(CURLOPT_HEADERDATA, this);
    Set(CURLOPT_WRITEFUNCTION, &TakeBody);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_XFERINFOFUNCTION, &TakeProgress);
    Set(CURLOPT_XFERINFODATA, this);
    Set(CURLOPT_NOPROGRESS, 0L);
  }

  std::string Explain(CURLcode result) const {
    if (result == CURLE_OPERATION_TIMEDOUT) return "Request timeout";
    if (result == CURLE_WRITE_ERROR || result == CURLE_FILESIZE_EXCEEDED)
      return "The reply is too large";
    if (result == CURLE_ABORTED_BY_CALLBACK) return "The redirect is not safe";
    return *_error ? _error : Curl().easy_strerror(result);
  }

  // Somebody has answered at an address, and is sent nothing yet.
  static int CheckAddress(Transfer* self, char*, char*, int, int) {
    const char* address = "";
    Curl().easy_getinfo(self->_handle, CURLINFO_EFFECTIVE_URL, &address);
    const std::string from = std::exchange(self->_address, address);
    return MayLeadOn(from, address, self->IsBound()) ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
  }

  static std::size_t ReadBody(char* data, std::size_t size, std::size_t count, Transfer* self) {
    return self->_body ? std::fread(data, size, count, self->_body.get()) : 0;
  }

  static int SeekBody(Transfer* self, curl_off_t offset, int origin) {
    const bool isThere = self->_body && fseeko(self->_body.get(), offset, origin) == 0;
    return isThere ? CURL_SEEKFUNC_OK : CURL_SEEKFUNC_FAIL;
  }

  // A result other than the size ends the transfer.
  static std::size_t TakeHeader(const char* data, std::size_t, std::size_t size, Transfer* self) {
    std::string_view line(data, size);
    line = line.substr(0, line.find_last_not_of(" \t\r\n") + 1);
    const std::size_t colon = line.find(':');
    if (line.starts_with("HTTP/")) {
      // Another reply begins: the one before was a redirect.
      self->_statusLine = line;
      self->_reply.Headers.clear();
    } else if (colon != line.npos) {
      const std::size_t value = std::min(line.find_first_not_of(" \t", colon + 1), line.size());
      self->_reply.Headers.emplace_back(line.substr(0, colon), line.substr(value));
    }
    return (self->_headSize += size) <= LargestHead ? size : 0;
  }

  static std::size_t TakeBody(const std::uint8_t* data, std::size_t, std::size_t size,
                              Transfer* self) {
    Bytes& body = self->_reply.Body;
    if (body.size() + size > self->_order.LargestBody) return 0;
    body.insert(body.end(), data, data + size);
    self->_exchange->DownloadedBytes = body.size();
    return size;
  }

  static int TakeProgress(Transfer* self, curl_off_t toDownload, curl_off_t downloaded,
                          curl_off_t toUpload, curl_off_t uploaded) {
    const auto part = [](curl_off_t done, curl_off_t all) {
      return all > 0 ? std::min(static_cast<float>(done) / static_cast<float>(all), 1.0f) : 0.0f;
    };
    self->_exchange->DownloadProgress = part(downloaded, toDownload);
    self->_exchange->UploadProgress = part(uploaded, toUpload);
    return 0;
  }

  // False when the body can't be unpacked. One that holds nothing stays as it came.
  bool Unpack() {
    const std::string* encoding = FindHeader(_reply.Headers, "Content-Encoding");
    const bool isPacked = encoding && strcasecmp(encoding->c_str(), "gzip") == 0;
    if (!_order.Unpack || !isPacked || _reply.Body.empty()) return true;
    std::optional<Bytes> body = _order.Unpack(_reply.Body, _order.LargestBody);
    if (body && !body->empty()) _reply.Body = std::move(*body);
    return body.has_value();
  }

  static constexpr std::size_t LargestHead = 256 << 10;  // with those of all redirects

  CURLM* _network;
  CURL* _handle = Curl().easy_init();
  HttpOrder _order;
  std::string _address = _order.Url;  // where it was led to last
  std::shared_ptr<HttpExchange> _exchange;
  File _body;
  std::uint64_t _bodySize = 0;
  HeaderLines _lines;
  char _error[CURL_ERROR_SIZE] = "";
  std::string _statusLine;
  HttpReply _reply;
  std::size_t _headSize = 0;
};

// They go to the game's own thread; a connection that breaks must not end the program.
void LeaveSignals() {
  sigset_t all;
  sigfillset(&all);
  pthread_sigmask(SIG_BLOCK, &all, nullptr);
}

HttpReply ReadPackagedFile(const HttpOrder& order) {
  if (order.Method != HttpMethod::Get && order.Method != HttpMethod::Head)
    return {.Error = "A packaged file can only be read"};
  const std::filesystem::path path =
      SchemeOf(order.Url).empty() ? order.Url : PathOfFile(order.Url);
  std::error_code error;
  if (std::filesystem::file_size(path, error) > order.LargestBody && !error)
    return {.Error = "The reply is too large"};
  auto content = ReadBytes(path);
  if (!content) return {.Error = "Can't read " + order.Url};
  if (order.Method == HttpMethod::Head) content->clear();
  return {.Status = 200, .Body = std::move(*content)};
}

// The thread that serves all requests to servers.
class Network {
 public:
  // Lives for ever, since requests in other static objects may end after it would. Only its thread
  // stops when the program ends, whatever is still under way.
  static Network& Get() {
    static Network* const network = new Network;
    return *network;
  }
  static inline bool IsThere = false;

  void Add(HttpOrder order, std::shared_ptr<HttpExchange> exchange) {
    {
      std::lock_guard lock(_lock);
      _incoming.emplace_back(std::move(order), std::move(exchange));
    }
    Wake();
  }
  void Wake() { Curl().multi_wakeup(_network); }

 private:
  using Job = std::pair<HttpOrder, std::shared_ptr<HttpExchange>>;

  Network() {
    IsThere = true;
    Curl().global_init(CURL_GLOBAL_DEFAULT);
    _network = Curl().multi_init();
    _thread = std::thread([this] { Run(); });
    // After the library has begun: what is registered last runs first, and the library's own end
    // must not come while the thread still uses it.
    std::atexit([] { Get().Stop(); });
  }

  void Stop() {
    _isStopping = true;
    Wake();
    _thread.join();
  }

  void Run() {
    LeaveSignals();
    while (!_isStopping) {
      BeginIncoming();
      int running = 0;
      Curl().multi_perform(_network, &running);
      EndFinished();
      std::erase_if(_transfers, [](const auto& transfer) { return transfer->IsDone(); });
      Curl().multi_poll(_network, nullptr, 0, LongestSleep, nullptr);
    }
  }

  void BeginIncoming() {
    std::vector<Job> jobs;
    {
      std::lock_guard lock(_lock);
      jobs.swap(_incoming);
    }
    for (auto& [order, exchange] : jobs) {
      if (exchange->IsDone()) continue;
      _transfers.push_back(std::make_unique<Transfer>(_network, std::move(order), exchange));
      _transfers.back()->Begin();
    }
  }

  void EndFinished() {
    int left = 0;
    while (const CURLMsg* message = Curl().multi_info_read(_network, &left)) {
      Transfer* transfer = nullptr;
      Curl().easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
      transfer->End(message->data.result);
    }
  }

  static constexpr int LongestSleep = 3'600'000;  // milliseconds; whatever happens ends it earlier

  CURLM* _network;
  std::vector<std::unique_ptr<Transfer>> _transfers;  // the thread's own
  std::mutex _lock;
  std::vector<Job> _incoming;
  std::atomic<bool> _isStopping = false;
  std::thread _thread;
};

}  // namespace

void StartExchange(HttpOrder order, std::shared_ptr<HttpExchange> exchange) {
  const std::string scheme = SchemeOf(order.Url);
  if (scheme.empty() || scheme == "file") {
    static Worker files;
    files.Do([order = std::move(order), exchange = std::move(exchange)] {
      LeaveSignals();
      if (!exchange->IsDone()) exchange->Finish(ReadPackagedFile(order));
    });
  } else if (CurlLibrary::Get()) {
    Network::Get().Add(std::move(order), std::move(exchange));
  } else {
    exchange->Finish({.Error = "No connection"});
  }
}

void DropAbortedExchanges() {
  if (Network::IsThere) Network::Get().Wake();
}

}  // namespace engine
