#pragma once
// For tests: what tournaments look like, as the build packs it, and one of them.
#include <gtest/gtest.h>

#include <set>

#include "core/packages/asset_bundle.h"
#include "engine/base/files.h"
#include "engine/base/json.h"
#include "source_folder.h"
#include "tournaments/league/tournaments_response.h"

namespace tournaments {

// All pictures, records and English texts, and these templates; none named: all of them.
inline engine::Bytes PackLook(const std::set<std::string>& templates = {}) {
  const std::filesystem::path content = CAGEGRID_ROOT "/content/online/tournaments";
  core::AssetBundleWriter bundle;
  for (const char* folder : {"screens", "trophies"})
    for (const auto& file : std::filesystem::directory_iterator(content / folder)) {
      const std::string name = file.path().stem(), kind = file.path().extension();
      if (kind == ".xml" && !templates.empty() && !templates.contains(name)) continue;
      const bool isRecord = kind == ".json";
      EXPECT_TRUE(bundle.Add({isRecord ? "" : name, isRecord         ? name
                                                    : kind == ".xml" ? "Template"
                                                                     : "Sprite"},
                             engine::ReadBytes(file.path()).value()));
    }
  using Texts = std::map<std::string, std::string>;
  const auto all = engine::FromJson<std::map<std::string, Texts>>(
      engine::ReadText(content / "texts.json").value());
  std::map<std::string, std::vector<Texts>> english;
  for (const auto& [key, text] : all.value())
    english["LocalizationList"].push_back({{"Key", key}, {"Value", text.at("en")}});
  EXPECT_TRUE(bundle.Add({"en", "Texts"}, engine::ToBytes(engine::ToJson(english))));
  return bundle.ToBytes();
}

// What the service says of a tournament of two days, on its second one. The player has a place
// among twenty.
inline std::string TwentyPlayers(std::int64_t now, int place, bool hasTwoLists = true,
                                 bool isOver = false) {
  constexpr std::int64_t Day = 86'400;
  TournamentResponse week{.uuid = "week"};
  week.info =
      TournamentInfoResponse{.name = "Week", .start_time = now - Day, .end_time = now + Day};
  week.info->trophies = {{.type = "total_score", .medal = "gold", .max_place = 1}};
  week.scores.emplace();
  for (int i = 1; i <= 20; ++i)
    week.scores->push_back({"p" + std::to_string(i), i == place, 1000 - i, 0, 1000 - i, 0});
  BackendSingleResponse reply{.username = "me"};
  reply.application = ApplicationResponse{hasTwoLists};
  (isOver ? reply.tournament_result : reply.tournament) = week;
  return engine::ToJson(reply);
}

}  // namespace tournaments
