#pragma once
#include <map>
#include <memory>
#include <string>

#include "core/packages/asset_bundle.h"
#include "engine/draw/pictures/sprite.h"
#include "engine/scene/template.h"

namespace liveops {

// The templates and pictures of an event's package. Each is known as "event/" and its name: so the
// templates find each other and the pictures, beside all that the game has.
class EventAssets : public std::enable_shared_from_this<EventAssets> {
 public:
  static constexpr std::string_view Prefix = "event/";

  // Null, and a line in the log, when something does not load. Otherwise everybody finds the
  // pictures by their names, until they are withdrawn.
  static std::shared_ptr<const EventAssets> Load(core::AssetBundle& package);
  void WithdrawPictures() const;

  // One of its own templates, by its full name. It keeps the others with it.
  std::shared_ptr<const engine::Template> Find(const std::string& name) const;

 private:
  const engine::Template* FindAny(const std::string& name);
  bool ReadPicture(core::AssetBundle& package, const std::string& name);
  bool ReadTemplates(core::AssetBundle& package);

  std::map<std::string, engine::Sprite> _pictures;
  std::map<std::string, std::string> _texts;  // of templates that are still to be read
  std::map<std::string, std::unique_ptr<const engine::Template>> _templates;
  std::map<std::string, const engine::Template*> _gameTemplates;  // null: not for events
};

}  // namespace liveops
