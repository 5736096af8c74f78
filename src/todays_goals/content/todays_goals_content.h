#pragma once
#include <string>
#include <vector>

#include "engine/base/fields.h"

namespace todays_goals {

// The pack with the goals themselves: where it lies below each host, and which version it is.
struct TodaysGoalsBackendBalanceModel {
  std::string url, updated_at;

  std::string Problem() const { return url.empty() || updated_at.empty() ? "parsing_error" : ""; }
  using Described = engine::Fields<&TodaysGoalsBackendBalanceModel::url,
                                   &TodaysGoalsBackendBalanceModel::updated_at>;
};

// The same of a pack of secret levels. They are played in the order of their numbers.
struct TodaysGoalsBackendContent {
  int sequence = 0;
  std::string url, updated_at;

  using Described =
      engine::Fields<&TodaysGoalsBackendContent::sequence, &TodaysGoalsBackendContent::url,
                     &TodaysGoalsBackendContent::updated_at>;
};

struct TodaysGoalsBackendContentModel {
  std::vector<TodaysGoalsBackendContent> content;
  int max_sequence = 0;  // the last pack that the service has; the list may end before it

  std::string Problem() const {
    return content.empty() && max_sequence == 0 ? "parsing_error" : "";
  }
  using Described = engine::Fields<&TodaysGoalsBackendContentModel::content,
                                   &TodaysGoalsBackendContentModel::max_sequence>;
};

// What is in such a pack: the ids of its levels.
struct TodaysGoalsLevelsPackContentModel {
  std::vector<std::string> Content;
  using Described = engine::Fields<&TodaysGoalsLevelsPackContentModel::Content>;
};

}  // namespace todays_goals
