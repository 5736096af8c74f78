/*
 * Supplies the parts that a ScreenCaster is built from: conditions made of language codes, file
 * names made of condition and screen, and the writing of the picture. Paths stay relative until
 * the screenshot maker puts them under the persistent folder, the same one in which
 * CommonScreenPathProvider creates its directory.
 */
#include "stats/debug/screen_cast_providers.h"

#include "core/util/text_format.h"
#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/device/folders.h"
#include "engine/draw/renderer.h"

namespace stats {

namespace {

// Hands its own name to the shared callback, so the name in the file is also what was applied.
class LocalizationCondition : public IScreenCastCondition {
 public:
  LocalizationCondition(std::string code, LocalizationConditions::ApplyLanguage apply)
      : _code(std::move(code)), _apply(std::move(apply)) {}
  std::string Name() const override { return _code; }
  void Apply() override { _apply(_code); }

 private:
  std::string _code;
  LocalizationConditions::ApplyLanguage _apply;
};

}  // namespace

std::vector<std::shared_ptr<IScreenCastCondition>> LocalizationConditions::GetConditions() const {
  std::vector<std::shared_ptr<IScreenCastCondition>> conditions;
  for (const std::string& code : _codes)
    conditions.push_back(std::make_shared<LocalizationCondition>(code, _apply));
  return conditions;
}

// With the folder "shots", the condition "en" and the screen "menu" this gives "shots/en_menu" if
// condition based, otherwise "shots/menu_en".
std::string BaseScreenPathProvider::GetPath(const IScreenCastCondition& condition,
                                            const std::string& screenName) const {
  const std::string first = IsConditionBased ? condition.Name() : screenName;
  const std::string second = IsConditionBased ? screenName : condition.Name();
  return PrePath / (first + "_" + second);
}

CommonScreenPathProvider::CommonScreenPathProvider(bool isConditionBasedName) {
  const auto now = engine::Clock::Get().Now();
  IsConditionBased = isConditionBasedName;
  // The name ends at the minute, so two providers made within the same minute share a folder;
  // create_directories accepts one that is already there.
  PrePath = core::Format("Screens_{0}-{1:00}-{2:00} {3:00}-{4:00}", now.Year(), now.Month(),
                         now.Day(), now.Hour(), now.Minute());
  std::filesystem::create_directories(engine::Folders::Get().Persistent / PrePath);
}

void EngineScreenshotMaker::Screenshot(const std::string& fileName) {
  engine::Renderer& renderer = engine::App::Get().Renderer();
  renderer.Prepare();
  engine::WritePng(renderer.Read(), engine::Folders::Get().Persistent / (fileName + ".png"));
}

}  // namespace stats
