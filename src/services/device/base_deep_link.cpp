/*
 * Tells links of a game from web addresses and other text, and takes them apart into scheme,
 * target and parameters. Parse first asks IsDeepLink, then works on a copy in small letters, so
 * values lose their capitals too. ToText puts the parts together again, with the parameters in the
 * order of their keys.
 */
#include "services/device/base_deep_link.h"

#include "core/util/text_extensions.h"

namespace services {
namespace {

constexpr std::string_view SchemeSeparator = "://";

bool IsWordLetter(char letter) {
  return letter == '_' || (letter >= '0' && letter <= '9') || (letter >= 'a' && letter <= 'z') ||
         (letter >= 'A' && letter <= 'Z');
}

}  // namespace

// Before the separator stands a word with a letter that "https" does not have.
bool BaseDeepLink::IsDeepLink(std::string_view text) {
  for (auto end = text.find(SchemeSeparator); end != std::string_view::npos;
       end = text.find(SchemeSeparator, end + 1)) {
    const std::size_t behind = end + SchemeSeparator.size();
    // Nothing follows this separator, but a later one may still do.
    if (behind == text.size() || text[behind] == '\n') continue;
    for (std::size_t at = end; at > 0 && IsWordLetter(text[at - 1]); --at)
      if (std::string_view("https").find(text[at - 1]) == std::string_view::npos) return true;
  }
  return false;
}

std::optional<BaseDeepLink> BaseDeepLink::Parse(std::string_view text) {
  if (text.size() > MostLetters || !IsDeepLink(text)) return std::nullopt;
  const std::string link = core::ToLower(text);
  const std::size_t colon = link.find(':'), target = colon + SchemeSeparator.size();
  const std::size_t question = link.find('?');
  if (question < target || target > link.size()) return std::nullopt;

  // Without a question mark the length is huge, and substr stops at the end of the link.
  BaseDeepLink parsed{link.substr(0, colon), link.substr(target, question - target), {}};
  if (question == std::string::npos) return parsed;
  for (const std::string& part : core::Split(link.substr(question + 1), '&')) {
    const std::size_t equals = part.find('=');
    // A value without a key, "=c", is skipped.
    if (equals == 0) continue;
    std::optional<std::string> value;
    // Both "a" and "b=" have no value: in the first the search gives npos, in the second the sign
    // is the last letter.
    if (equals < part.size() - 1) value = part.substr(equals + 1);
    // With a key that stands there twice nobody knows what is meant.
    if (!parsed.Parameters.emplace(part.substr(0, equals), value).second) return std::nullopt;
  }
  return parsed;
}

std::string BaseDeepLink::ToText() const {
  std::string text = UrlScheme + std::string(SchemeSeparator) + Target;
  char divider = '?';
  // The first parameter follows "?", later ones "&". A key without a value becomes "a=", which
  // Parse reads as no value again.
  for (const auto& [key, value] : Parameters)
    text += std::exchange(divider, '&') + key + "=" + value.value_or("");
  return text;
}

}  // namespace services
