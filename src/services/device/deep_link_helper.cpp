/*
 * Fetches the link that the game was opened with and offers it to the registered processors. At
 * the start the cached link is used, and fetched if there is none; on return from the background
 * just a fresh one counts. A link with DumpKey that no processor took goes to ProcessDumpDeepLink,
 * if that is set.
 */
#include "services/device/deep_link_helper.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "services/device/external_utils.h"

namespace services {

std::string DeepLinkHelper::GetDeepLink() {
  const std::string link = core::Service<IExternalUtils>().GetDeepLinkUrl();
  // An empty answer keeps the earlier link.
  if (!link.empty()) CachedDeepLink = link;
  return link;
}

// What nobody at the start could open may still be for support.
void DeepLinkHelper::ProcessDeepLink() {
  if (CachedDeepLink.empty()) GetDeepLink();
  if (!ProcessDeepLink(CachedDeepLink) && CachedDeepLink.starts_with(DumpKey) &&
      ProcessDumpDeepLink)
    ProcessDumpDeepLink(CachedDeepLink);
}

bool DeepLinkHelper::ProcessDeepLink(const std::string& deepLinkUrl) {
  // A universal link goes round until one processor accepts it. Any other goes to the first with a
  // matching key, and to no further one if that refuses.
  if (deepLinkUrl.starts_with(UniversalKey))
    return std::ranges::any_of(
        _processors, [&](const auto& processor) { return processor->Handle(deepLinkUrl); });
  const auto owner = std::ranges::find_if(_processors, [&](const auto& processor) {
    return deepLinkUrl.starts_with(processor->Key());
  });
  return owner != _processors.end() && (*owner)->Handle(deepLinkUrl);
}

void DeepLinkHelper::ProcessDeepLinkFromBackground() {
  const std::string link = GetDeepLink();
  if (link.empty() || (HandleLODeepLinks && ProcessDeepLink(link))) return;
  if (link.starts_with(DumpKey) && ProcessDumpDeepLink) ProcessDumpDeepLink(link);
}

void DeepLinkHelper::Clear() {
  _processors.clear();
  ProcessDumpDeepLink = nullptr;
  CachedDeepLink.clear();
  HandleLODeepLinks = false;
}

}  // namespace services
