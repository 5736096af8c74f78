#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// What stands before the colon of an address, in small letters: "https", "mailto".
// Empty for a plain path.
std::string SchemeOf(std::string_view address);

// Who answers at a web address, as the network client reads it: "https", "example.org", "443".
struct WebHost {
  std::string Scheme, Name, Port;
  bool operator==(const WebHost&) const = default;
  bool IsThisMachine() const;
};
std::optional<WebHost> WebHostOf(const std::string& address);  // nothing for any other address

// Whether a server may send a request on from one address to another: never out of the encryption,
// and one that is `bound` to its host stays there.
bool MayLeadOn(const std::string& from, const std::string& to, bool isBound);

// The path that the address of a file names; empty when it is none of this machine.
std::string PathOfFile(const std::string& address);

}  // namespace engine
