/*
 * Holds the reading of addresses, and the rule for where a server may lead a request, against
 * tables of cases. Each host is put into one line of scheme, name, port and, for the loopback,
 * "here", so a row shows what a request would connect to.
 */
#include "engine/device/address.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Address, ItsHostIsTheOneThatIsAsked) {
  const struct {
    const char *Address, *Host;
  } cases[] = {
      {"HTTPS://Example.org/a", "https example.org 443"},
      {"http://127.0.0.1:x@other.host/", "http other.host 80"},
      {"http://127.0.0.1:80@other.host:8080/", "http other.host 8080"},
      {"http://other.host#@127.0.0.1/", "http other.host 80"},
      {"http://127.1/", "http 127.0.0.1 80 here"},
      {"http://LOCALHOST:9/", "http localhost 9 here"},
      {"http://[::1]/", "http [::1] 80 here"},
      {"http://localhost.other.host/", "http localhost.other.host 80"},
      {"file:///etc/passwd", "none"},
      {"ftp://127.0.0.1/", "none"},
      {"127.0.0.1", "none"},
      {"", "none"},
  };
  for (const auto& [address, expected] : cases) {
    const auto host = WebHostOf(address);
    std::string found = "none";
    if (host)
      found = host->Scheme + " " + host->Name + " " + host->Port +
              (host->IsThisMachine() ? " here" : "");
    EXPECT_EQ(found, expected) << address;
  }
}

TEST(Address, NoRequestIsLedOutOfTheEncryptionOrAwayWithWhatIsForOneHost) {
  const struct {
    const char *From, *To;
    bool MayGo, MayGoBound;
  } cases[] = {
      {"https://a.org/1", "https://A.org:443/2", true, true},
      {"http://a.org/", "http://a.org:80/", true, true},
      {"https://a.org/", "https://b.org/", true, false},
      {"http://a.org/", "https://a.org/", true, false},
      {"http://a.org/", "http://a.org:81/", true, false},
      {"https://a.org/", "http://a.org/", false, false},
      {"https://a.org/", "http://b.org/", false, false},
      {"https://a.org/", "file:///etc/passwd", false, false},
  };
  for (const auto& [from, to, mayGo, mayGoBound] : cases) {
    EXPECT_EQ(MayLeadOn(from, to, false), mayGo) << from << " " << to;
    EXPECT_EQ(MayLeadOn(from, to, true), mayGoBound) << from << " " << to;
  }
}

}  // namespace
}  // namespace engine
