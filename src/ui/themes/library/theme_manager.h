#pragma once
#include <string>
#include <string_view>
#include <type_traits>

#include "core/storage/data_provider.h"
#include "engine/base/event.h"
#include "engine/base/type_info.h"
#include "ui/themes/library/themes_catalog.h"

namespace ui::themes {

// Answers keys that no theme of the catalogue has: an event brings its own colours along.
class IThemeProvider {
 public:
  virtual ~IThemeProvider() = default;
  virtual std::optional<engine::Color> GetColor(std::string_view key) = 0;
  virtual std::optional<engine::Sprite> GetSprite(std::string_view key) = 0;
  virtual std::optional<bool> GetState(std::string_view key) = 0;
  virtual void ThemeChanged(const std::string& themeName) = 0;
};

// What is stored: the theme's number.
struct ThemeManagerData {
  std::optional<std::string> ThemeName;
  int CurrentTheme = 0;
  bool IsLocked = false;
  using Described =
      engine::Fields<&ThemeManagerData::ThemeName, &ThemeManagerData::CurrentTheme,
                     &ThemeManagerData::IsLocked>;
};

// Tells the modules, which know nothing of the game's own themes, what they look like.
//
//   const auto color = ThemeManager::GetColorStatic(StatsThemeColorsKey::stats_progress_up);
//   if (color) _arrow->SetColor(*color);
//
// In a template a key is written like any other colour: <Text color="stats_progress_up"/>.
class ThemeManager {
 public:
  static constexpr std::string_view DataKey = "ThemeManager.Data";

  ThemeManager() = default;
  ThemeManager(const ThemeManager&) = delete;
  ThemeManager& operator=(const ThemeManager&) = delete;
  ~ThemeManager();

  // Takes up the stored theme. From now on this is the manager that the static functions ask.
  void Init(core::IDataProvider* dataProvider, ThemesCatalog catalog);

  // The theme's number. A change is stored, and told to the providers and then to everybody.
  int Theme() const { return _data.CurrentTheme; }
  void SetTheme(int index);

  std::optional<engine::Color> GetColor(std::string_view key) const;
  std::optional<engine::Sprite> GetSprite(std::string_view key) const;
  std::optional<bool> GetState(std::string_view key) const;

  // For everybody ------------------------------------------------------------------------------
  static inline engine::Event<> OnThemeChanged;

  // Without a manager there is no theme: -1, no name, no values.
  static int ThemeStatic() { return _instance ? _instance->Theme() : -1; }
  static void SetThemeStatic(int index);
  static int ThemeCount();
  static std::optional<std::string> ThemeName();

  // From the theme, or else from the first provider that knows the key.
  static std::optional<engine::Color> GetColorStatic(std::string_view key);
  static std::optional<engine::Sprite> GetSpriteStatic(std::string_view key);
  static std::optional<bool> GetStateStatic(std::string_view key);
  template <class Key>
    requires std::is_enum_v<Key>
  static std::optional<engine::Color> GetColorStatic(Key key) {
    return GetColorStatic(engine::EnumName(key));
  }
  template <class Key>
    requires std::is_enum_v<Key>
  static std::optional<engine::Sprite> GetSpriteStatic(Key key) {
    return GetSpriteStatic(engine::EnumName(key));
  }

  // A provider has to be taken out again before it ends; false when it was not in.
  static void RegisterThemeProvider(IThemeProvider* provider);
  static bool UnregisterThemeProvider(IThemeProvider* provider);

 private:
  void ShowColors() const;
  template <class Question>
  static auto Ask(Question question);

  static inline ThemeManager* _instance = nullptr;
  static inline std::vector<IThemeProvider*> _themeProviders;

  core::IDataProvider* _dataProvider = nullptr;
  ThemeManagerData _data;
  ThemesCatalog _catalog;
};

}  // namespace ui::themes
