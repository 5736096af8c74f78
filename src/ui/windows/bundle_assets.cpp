/*
 * Turns a downloaded package into pictures and templates that are found by name, or into nothing
 * at all. Load provides the pictures first, then parses the templates through FindAny; if anything
 * fails, the pictures are withdrawn. Names get the module's prefix, so "map" becomes "event/map"
 * for "event/". Once loaded, Find and FindAll only look up what was parsed.
 */
#include "ui/windows/bundle_assets.h"

#include <algorithm>

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "ui/windows/ui_scene_settings.h"

namespace ui {
namespace {

using engine::Template;

// How a picture is drawn, as in the file beside one of the game's own.
struct PictureSettings {
  engine::Edges borders;
  float pixelsPerUnit = 2;
  using Described = engine::Fields<&PictureSettings::borders, &PictureSettings::pixelsPerUnit>;
};

}  // namespace

std::shared_ptr<const BundleAssets> BundleAssets::Load(core::AssetBundle& package, Module module) {
  const auto assets = std::make_shared<BundleAssets>(std::move(module));
  bool isGood = true;
  for (const auto& [name, type] : package.Assets())
    if (type == "Sprite") isGood &= assets->ReadPicture(package, name);
  if (isGood && assets->ReadTemplates(package)) return assets;
  assets->WithdrawPictures();
  return nullptr;
}

bool BundleAssets::ReadPicture(core::AssetBundle& package, const std::string& name) {
  // A picture without settings, or with some that do not parse, keeps the defaults, such as 2
  // pixels per unit.
  PictureSettings settings;
  if (const auto text = package.Load("SpriteSettings", name)) {
    const auto read = engine::FromJson<PictureSettings>(engine::ToText(*text));
    if (read) settings = *read;
  }
  const auto content = package.Load("Sprite", name);
  engine::Sprite sprite =
      engine::Sprite::FromFileContent(content.value_or(engine::Bytes()), settings.pixelsPerUnit);
  if (!sprite) return false;
  sprite.SetBorders(settings.borders);
  engine::Sprite::Provide(_module.Prefix + name, sprite);
  _pictures[_module.Prefix + name] = sprite;
  return true;
}

// A later package may have provided others by the same names.
void BundleAssets::WithdrawPictures() const {
  for (const auto& [name, sprite] : _pictures)
    if (engine::Sprite::Named(name) == sprite) engine::Sprite::Provide(name, {});
}

bool BundleAssets::ReadTemplates(core::AssetBundle& package) {
  // All texts are gathered before the first is parsed, since a template may name one that comes
  // later in the package.
  for (const auto& [name, type] : package.Assets())
    if (type == "Template")
      _texts[_module.Prefix + name] =
          engine::ToText(package.Load(type, name).value_or(engine::Bytes()));
  constexpr std::size_t Most = 100;  // a few lines may stand for ten thousand nodes
  bool isGood = _texts.size() <= Most;
  if (isGood)
    for (const auto& [name, text] : _texts) isGood &= FindAny(name) != nullptr;
  else
    engine::LogError("[" + _module.Namespace + "] too many templates");
  // From here on, FindAny knows the package's own templates from _templates alone.
  _texts.clear();
  return isGood;
}

// Downloads are made of what draws and arranges, and of their module's parts. Other components
// begin levels, change settings or lead from scene to scene, some as soon as they are there.
bool BundleAssets::HoldsOnlyScreens(const Template& found) const {
  // The type name of a class in a namespace begins with N, the length of the namespace and its
  // name: "liveops" gives "N7liveops". The length keeps longer names out, as "liveopsmore" would
  // begin with "N11".
  const std::string own = "N" + std::to_string(_module.Namespace.size()) + _module.Namespace;
  return found.HoldsOnly([&](const std::type_info& type) {
    const std::string_view name = type.name();  // "N6engine4TextE"
    return name.starts_with("N6engine") || name.starts_with("N2ui") || name.starts_with(own);
  });
}

const Template* BundleAssets::FindAny(const std::string& name) {
  if (!name.starts_with(_module.Prefix)) {
    // A name without the prefix is one of the game's. The verdict is kept, null included, so a
    // template that was unknown or refused once stays so for this package.
    const auto [known, isNew] = _gameTemplates.try_emplace(name, nullptr);
    if (isNew)
      if (const Template* found = Template::Named(name); found && HoldsOnlyScreens(*found))
        known->second = found;
    return known->second;
  }
  if (const auto known = _templates.find(name); known != _templates.end())
    return known->second.get();
  const auto text = _texts.find(name);
  if (text == _texts.end()) return nullptr;
  // Nodes that name templates may live longer than the package is wanted.
  const auto find = [self = weak_from_this()](const std::string& used) {
    const auto assets = self.lock();
    return assets ? assets->FindAny(used) : nullptr;
  };
  std::string error;
  auto read = Template::Parse(text->second, name, &error, find);
  if (!read) engine::LogError(error);
  if (read && !HoldsOnlyScreens(*read)) read.reset();
  // A failure is kept as null too, so the same text is not parsed and logged again.
  return (_templates[name] = std::move(read)).get();
}

std::shared_ptr<const Template> BundleAssets::Find(const std::string& name) const {
  const auto found = _templates.find(name);
  // The pointer shares ownership of the whole BundleAssets, while the template itself stays in its
  // unique_ptr.
  return found == _templates.end()
             ? nullptr
             : std::shared_ptr<const Template>(shared_from_this(), found->second.get());
}

bool BundleAssets::FindAll(DeviceTemplates& device) const {
  for (auto* list : {&device.Windows, &device.ViewControllers, &device.UiTemplates})
    for (ViewData& view : *list) {
      const auto found = Find(view.TemplateName());
      // A missing template gives an empty list, so it ends in the same log line as one whose root
      // lacks the class.
      const auto classes = found ? found->RootComponents() : std::vector<std::string>();
      if (std::ranges::find(classes, view.TypeStr) == classes.end()) {
        engine::LogError("[" + _module.Namespace + "] There is no template " + view.ToText());
        return false;
      }
      if (!found->CanBeMade()) return false;
      // Replaced in place: if a later entry fails, those before it already hold their templates.
      view = ViewData(view.TypeStr, found, view.Orientation);
    }
  return true;
}

}  // namespace ui
