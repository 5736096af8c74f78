#pragma once
#include <string>

#include "engine/base/json.h"
#include "services/config/config_controller.h"

namespace services {

// The values that the configuration plug-in delivered last; each delivery replaces all of them.
class LumoConfig : public IConfigController {
 public:
  // Starts the plug-in, as soon as requests are allowed.
  void Initialize();
  bool IsInitialized() const { return _isInitialized; }

  bool IsConfigLoaded() const override { return _isLoaded; }
  const std::string& GetParamDictionaryJson() const { return _text; }

 protected:
  bool Read(std::string_view key, void* value, const engine::TypeInfo& type) const override;

 private:
  void Start();
  void OnMessage(const std::string& name, const std::string& data);

  std::string _text;
  engine::Json _values;
  bool _isInitialized = false;
  bool _isLoaded = false;
};

}  // namespace services
