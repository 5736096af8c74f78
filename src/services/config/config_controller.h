#pragma once
#include <string_view>

#include "core/container/project_context.h"
#include "engine/base/event.h"
#include "engine/base/type_info.h"

namespace services {

// Values that can be changed from outside, by key.
class IConfigController : public engine::Trackable {
 public:
  engine::Event<> ConfigUpdated;  // other values have arrived

  virtual bool IsConfigLoaded() const { return true; }  // some have arrived at all

  // The value of a key, or `otherwise` when it is missing or of another kind. Of a record, members
  // that the value lacks are as in a new one.
  template <class T>
  T GetConfigValue(std::string_view key, T otherwise) const {
    T value{};
    return TryGetValue(key, value) ? value : otherwise;
  }
  template <class T>
  bool TryGetValue(std::string_view key, T& value) const {
    return Read(key, &value, engine::TypeOf<T>());
  }

 protected:
  virtual bool Read(std::string_view key, void* value, const engine::TypeInfo& type) const = 0;
};

// The same through the container; the default also before there is a configuration.
template <class T>
T ConfigValue(std::string_view key, T otherwise) {
  const auto* config = core::FindService<IConfigController>();
  return config ? config->GetConfigValue(key, otherwise) : otherwise;
}

}  // namespace services
