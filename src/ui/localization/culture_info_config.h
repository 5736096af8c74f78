#pragma once
#include <string>
#include <vector>

#include "engine/base/fields.h"

namespace ui {

enum class SeparatorType { NumberGroupSeparator, NumberDecimalSeparator };

struct SeparatorInfo {
  SeparatorType Type = SeparatorType::NumberGroupSeparator;
  std::string Separator;
  using Described = engine::Fields<&SeparatorInfo::Type, &SeparatorInfo::Separator>;
};

struct CultureInfoData {
  std::string LanguageCode;  // may name several: "en,de"
  std::vector<SeparatorInfo> Separators;
  using Described = engine::Fields<&CultureInfoData::LanguageCode, &CultureInfoData::Separators>;
};

// Where the game writes numbers in another way than is usual in a language.
struct CultureInfoConfig {
  std::vector<CultureInfoData> CulturesInfo;
  using Described = engine::Fields<&CultureInfoConfig::CulturesInfo>;
};

}  // namespace ui
