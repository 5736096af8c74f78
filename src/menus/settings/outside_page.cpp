#include "menus/settings/outside_page.h"

#include "core/container/project_context.h"
#include "engine/device/system.h"
#include "services/local/local_plugins.h"

namespace menus {

std::string OutsidePage::Address(const std::string& name) {
  const std::string address =
      core::ProjectContext::GetInstance<services::LocalPlugins>()->Settings().Address(name);
  return address.starts_with("https://") ? address : "";
}

void OutsidePage::Open(const std::string& name) {
  if (const std::string address = Address(name); !address.empty()) engine::OpenAddress(address);
}

}  // namespace menus
