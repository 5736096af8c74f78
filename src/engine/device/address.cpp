/*
 * Takes addresses apart and decides where a request may go on to. Except for SchemeOf, which reads
 * the text itself, the functions use curl's own parser through Parts. Without the library, or for
 * an address curl rejects, each part is empty, so WebHostOf gives nothing and MayLeadOn says no.
 */
#include "engine/device/address.h"

#include <algorithm>
#include <memory>

#include "engine/device/curl_library.h"

namespace engine {
namespace {

bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsInScheme(char c) {
  return IsLetter(c) || (c >= '0' && c <= '9') || c == '+' || c == '-' || c == '.';
}
std::string InSmallLetters(std::string text) {
  for (char& c : text)
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  return text;
}

// An address taken apart by those who will go there: what a text means to anybody else is no help.
class Parts {
 public:
  explicit Parts(const std::string& address) {
    if (!_curl) return;
    _parts = _curl->url();
    _isWhole = _curl->url_set(_parts, CURLUPART_URL, address.c_str(), 0) == CURLUE_OK;
  }
  ~Parts() {
    if (_curl) _curl->url_cleanup(_parts);
  }
  Parts(const Parts&) = delete;

  // Empty when there is none.
  std::string Get(CURLUPart part, unsigned flags = 0) const {
    char* text = nullptr;
    if (!_isWhole || _curl->url_get(_parts, part, &text, flags) != CURLUE_OK) return {};
    // Curl allocated the text, so curl's free releases it, after the return value has been copied.
    const std::unique_ptr<char, decltype(&curl_free)> owner(text, _curl->free);
    return text;
  }

 private:
  const CurlLibrary* const _curl = CurlLibrary::Get();
  CURLU* _parts = nullptr;
  bool _isWhole = false;
};

}  // namespace

std::string SchemeOf(std::string_view address) {
  const std::size_t colon = address.find(':');
  if (colon == address.npos || colon == 0 || !IsLetter(address[0])) return {};
  const std::string scheme(address.substr(0, colon));
  return std::ranges::all_of(scheme, IsInScheme) ? InSmallLetters(scheme) : "";
}

std::optional<WebHost> WebHostOf(const std::string& address) {
  const Parts parts(address);
  const std::string scheme = parts.Get(CURLUPART_SCHEME);
  if (scheme != "http" && scheme != "https") return std::nullopt;
  return WebHost{scheme, InSmallLetters(parts.Get(CURLUPART_HOST)),
                 parts.Get(CURLUPART_PORT, CURLU_DEFAULT_PORT)};
}

// Compares exactly, relying on WebHostOf for small letters.
bool WebHost::IsThisMachine() const {
  return Name == "127.0.0.1" || Name == "localhost" || Name == "[::1]";
}

bool MayLeadOn(const std::string& from, const std::string& to, bool isBound) {
  const auto here = WebHostOf(from), there = WebHostOf(to);
  if (!here || !there) return false;
  // Bound means the same scheme, name and port. Otherwise the host may change, but https never
  // leads to http.
  return isBound ? here == there : here->Scheme == "http" || there->Scheme == "https";
}

std::string PathOfFile(const std::string& address) {
  // Decoded: "%20" becomes a space.
  return Parts(address).Get(CURLUPART_PATH, CURLU_URLDECODE);
}

}  // namespace engine
