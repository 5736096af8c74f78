#pragma once
#include "core/container/project_context.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/scene/template_component.h"
#include "puzzle/contract/puzzle_types.h"
#include "puzzle/progress/settings_item.h"

namespace app {

// Makes every service that lives for the whole run, in the order in which they need each other.
// From "ProjectContext.xml".
class SudokuProjectContext : public core::ProjectContext {
 protected:
  void InitContainer() override;

 private:
  void CreateBasics();
  void CreateServices();
  void CreateThemes();
  void CreateSettings();
  void CreateLevels();
  void CreateLanguages();
  void CreateProfiles();
  void CreateSounds();
  void CreateAbsentModules();
  void CreateModules();

  void OnConsent(bool isAccepted);
  void OnSettingsChanged(puzzle::SettingsItemType item);
  void UpdateSoundState();

 public:
  using Described = engine::Fields<>;
};
inline const bool SudokuProjectContextKnown = engine::Know<SudokuProjectContext>();

}  // namespace app
