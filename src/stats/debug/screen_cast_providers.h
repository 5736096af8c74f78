#pragma once
#include <filesystem>

#include "stats/debug/screen_caster.h"

namespace stats {

// Each language, by its code.
class LocalizationConditions : public IScreenCastConditionProvider {
 public:
  using ApplyLanguage = std::function<void(const std::string& code)>;
  LocalizationConditions(std::vector<std::string> codes, ApplyLanguage apply)
      : _codes(std::move(codes)), _apply(std::move(apply)) {}
  std::vector<std::shared_ptr<IScreenCastCondition>> GetConditions() const override;

 private:
  std::vector<std::string> _codes;
  ApplyLanguage _apply;
};

// Files in one folder, sorted by condition or by screen.
class BaseScreenPathProvider : public IScreenPathProvider {
 public:
  std::string GetPath(const IScreenCastCondition& condition,
                      const std::string& screenName) const override;

  std::filesystem::path PrePath;
  bool IsConditionBased = false;
};

// A new folder among the player's data, named after the time: "Screens_2026-12-23 14-50".
class CommonScreenPathProvider : public BaseScreenPathProvider {
 public:
  explicit CommonScreenPathProvider(bool isConditionBasedName);
};

// What the window shows, as a PNG. A relative path begins at the player's data.
class EngineScreenshotMaker : public IScreenshotMaker {
 public:
  void Screenshot(const std::string& fileName) override;
};

}  // namespace stats
