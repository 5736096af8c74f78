#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/type_info.h"

namespace core {

// Where a module's server is, and how patient the module is with it. A module that needs to know
// more has a link of its own kind.
struct BaseServerLink {
  virtual ~BaseServerLink() = default;
  std::string ModuleName;
  std::string Link;                // the address that all others begin with
  int Timeout = 0;                 // seconds
  std::vector<int> RequestDelays;  // seconds before each further try

  using Described = engine::Fields<&BaseServerLink::ModuleName, &BaseServerLink::Link,
                                   &BaseServerLink::Timeout, &BaseServerLink::RequestDelays>;
};

struct ServerSettingsAsset {
  std::vector<std::unique_ptr<BaseServerLink>> Links;
  using Described = engine::Fields<&ServerSettingsAsset::Links>;
};

// The links of all modules, by name: settings/servers.json, with the addresses of online.json.
class ServerSettings {
 public:
  static void Init(ServerSettingsAsset asset) { _instance = std::move(asset); }

  // Null when there is none, or when it is of another kind.
  template <class Link = BaseServerLink>
  static const Link* GetLinkObject(std::string_view moduleName) {
    for (const auto& link : _instance.Links)
      if (link && link->ModuleName == moduleName) return dynamic_cast<const Link*>(link.get());
    return nullptr;
  }

 private:
  static inline ServerSettingsAsset _instance;
};

}  // namespace core
