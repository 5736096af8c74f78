#pragma once
#include "core/container/project_context.h"
#include "engine/scene/template_component.h"
#include "puzzle/progress/settings_item.h"
#include "services/session/lumo_app_controller.h"
#include "ui/windows/windows_manager.h"

namespace app {

// What the game consists of: makes every service that lives for the whole run, in the order in
// which they need each other. From "ProjectContext.xml".
class SudokuProjectContext : public core::ProjectContext {
 public:
  // Makes all that the first picture does without. Ready follows within some frames.
  void OnGdprAccepted();
  bool IsReady() const { return _isReady; }
  engine::Event<> Ready;

  // For windows that stay while scenes change. It is not bound: whoever looks for the windows
  // manager wants that of the present scene.
  ui::IWindowsManager& ClientWindows() const { return *_clientWindows; }

 protected:
  void InitContainer() override;

 private:
  void OnAllTestsStarted();
  void MakeServices();
  void MakeModules();

  void CreateBasics();
  void CreateThemes();
  void CreateDevice();
  void CreateSettings();
  void CreateLevels();
  void CreateLanguages();
  void CreateContentClient();
  void CreateProfiles();
  void CreateClientWindows();
  void CreateSounds();
  void CreateSupport();
  void StartTests();
  void CreateSwitches();
  void CreateAdverts();
  void CreateAbsentModules();
  void CreateModules();
  void CreateDailyChallenge();
  void CreateAwards();
  void CreateTrends();
  void CreateStatistics();
  void CreateInterruptions();
  void CreateBackend();

  void OnSettingsChanged(puzzle::SettingsItemType item);
  void UpdateSoundState();
  void OnSessionStateChanged(services::LumoSessionState state);
  void OnRemoveUserData(services::UserDataRemoval removal);

  bool _isReady = false;
  engine::Ref<ui::WindowsManager> _clientWindows;

 public:
  using Described = engine::Fields<>;
};
inline const bool SudokuProjectContextKnown = engine::Know<SudokuProjectContext>();

}  // namespace app
