#pragma once
#include <string>
#include <vector>

#include "engine/base/fields.h"

namespace services {

struct LumoUrl {
  std::string key;    // where it leads
  std::string value;  // the words that lead there
  using Described = engine::Fields<&LumoUrl::key, &LumoUrl::value>;
};

// A message some of whose words are links.
struct LumoTextWithLinks {
  std::string message;
  std::vector<LumoUrl> urls;

  // The message with those words marked, each where it comes first: "Read our <a>Terms</a>".
  std::string Message() const;
  std::vector<std::string> Urls() const;

  using Described = engine::Fields<&LumoTextWithLinks::message, &LumoTextWithLinks::urls>;
};

}  // namespace services
