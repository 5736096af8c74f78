/*
 * Finds a page's address by its name in the local plugins' settings and opens it, or does nothing
 * when the address is empty.
 */
#include "menus/settings/outside_page.h"

#include "core/container/project_context.h"
#include "engine/device/system.h"
#include "services/local/local_plugins.h"

namespace menus {

std::string OutsidePage::Address(const std::string& name) {
  return core::Service<services::LocalPlugins>().Settings().Page(name);
}

void OutsidePage::Open(const std::string& name) {
  if (const std::string address = Address(name); !address.empty()) engine::OpenAddress(address);
}

}  // namespace menus
