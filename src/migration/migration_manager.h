#pragma once
#include "engine/base/worker.h"
#include "engine/scene/component.h"
#include "menus/support/progress_windows.h"
#include "migration/old_edition.h"

namespace migration {

// Brings over what a player of an earlier edition has, as soon as its files are there. Whatever
// comes between, each of his games comes once, and nothing that he has played here is touched.
class MigrationManager : public engine::Component {
 public:
  ~MigrationManager() override;

  // Goes on at once when there is nothing to bring.
  void Migrate(std::function<void()> onFinished);
  bool IsStarted() const { return static_cast<bool>(_onFinished); }
  // Where the earlier edition's files are looked for.
  const std::filesystem::path& Folder() const { return _files->Folder(); }

  // What the player should know of it. A file that can't be read is told of once.
  enum class Result { None, Done, Failed };
  Result Outcome() const { return _outcome; }

 private:
  std::unique_ptr<OldEdition> Open();
  engine::Routine Run();
  engine::Routine DoSteps();
  engine::Routine Do(const MigrationStep& step);
  void DoNow(const MigrationStep& step);
  void ShowProgress(float progress);
  void Finish();

  std::unique_ptr<OldFiles> _files;
  Import _import;
  std::unique_ptr<OldEdition> _edition;
  std::vector<MigrationStep> _steps;
  std::function<void()> _onFinished;
  Result _outcome = Result::None;
  engine::Ref<menus::DataTransferWindowController> _window;
  float _progress = 0;

  std::string _issue;    // that keeps the present step from its end
  bool _isOver = false;  // the next ones would fail, too
  std::atomic<bool> _isDone = false;
  engine::Worker _worker;  // ends before what it works with

 public:
  using Described = engine::Fields<>;
};

}  // namespace migration
