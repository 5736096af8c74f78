/*
 * Marks the words of a message that serve as links and lists their keys in the order of urls.
 */
#include "services/session/lumo_text_with_links.h"

#include "core/util/text_extensions.h"

namespace services {

std::string LumoTextWithLinks::Message() const {
  std::string marked = message;
  for (const LumoUrl& url : urls) {
    const std::string words(core::WithoutBlanks(url.value));
    const auto place = marked.find(words);
    // Empty words would be found at position 0 and give an empty mark; words not in the message
    // are passed over.
    if (!words.empty() && place != marked.npos)
      marked.replace(place, words.size(), "<a>" + words + "</a>");
  }
  return marked;
}

std::vector<std::string> LumoTextWithLinks::Urls() const {
  std::vector<std::string> keys;
  for (const LumoUrl& url : urls) keys.push_back(url.key);
  return keys;
}

}  // namespace services
