#pragma once
#include <map>
#include <memory>
#include <string>

#include "core/packages/asset_bundle.h"
#include "engine/draw/pictures/sprite.h"
#include "engine/scene/template.h"

namespace ui {

struct DeviceTemplates;

// The templates and pictures of a package that a module has downloaded. Each is known by the
// module's prefix and its name, such as "event/map": so the templates find each other and the
// pictures, beside all that the game has.
class BundleAssets : public std::enable_shared_from_this<BundleAssets> {
 public:
  // Whose they are. Besides what draws and arranges, its templates may hold its own components.
  struct Module {
    std::string Prefix;     // "event/"
    std::string Namespace;  // "liveops"
  };
  explicit BundleAssets(Module module) : _module(std::move(module)) {}

  // Null, and a line in the log, when something does not load. Otherwise everybody finds the
  // pictures by their names, until they are withdrawn.
  static std::shared_ptr<const BundleAssets> Load(core::AssetBundle& package, Module module);
  void WithdrawPictures() const;

  // One of its own templates, by its full name. It keeps the others with it.
  std::shared_ptr<const engine::Template> Find(const std::string& name) const;
  // Puts its templates in the place of their names. False, and a line in the log, when one is not
  // there, or would not open.
  bool FindAll(DeviceTemplates& device) const;

 private:
  bool HoldsOnlyScreens(const engine::Template& found) const;
  const engine::Template* FindAny(const std::string& name);
  bool ReadPicture(core::AssetBundle& package, const std::string& name);
  bool ReadTemplates(core::AssetBundle& package);

  const Module _module;
  std::map<std::string, engine::Sprite> _pictures;
  std::map<std::string, std::string> _texts;  // of templates that are still to be read
  std::map<std::string, std::unique_ptr<const engine::Template>> _templates;
  std::map<std::string, const engine::Template*> _gameTemplates;  // null: not for modules
};

}  // namespace ui
