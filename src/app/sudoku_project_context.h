#pragma once
#include "core/container/project_context.h"
#include "engine/scene/template_component.h"

namespace app {

// What the game consists of: has every module make the services that live for the whole run, in the
// order in which they need each other. From "ProjectContext.xml".
class SudokuProjectContext : public core::ProjectContext {
 public:
  // Makes all that the first picture does without. Ready follows within some frames.
  void OnGdprAccepted();
  bool IsReady() const { return _isReady; }
  engine::Event<> Ready;

 protected:
  void InitContainer() override;

 private:
  void StartTests();
  void OnAllTestsStarted();
  void MakeServices();
  void MakeModules();

  void InstallBasics();
  void InstallAbsentModules();
  void InstallSleep();

  bool _isReady = false;

 public:
  using Described = engine::Fields<>;
};
inline const bool SudokuProjectContextKnown = engine::Know<SudokuProjectContext>();

}  // namespace app
