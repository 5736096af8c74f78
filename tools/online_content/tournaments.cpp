/*
 * Bundles the screens, trophies and texts of tournaments into one resource, and then each trophy
 * into a resource of its own.
 */
#include "bundles.h"
#include "making.h"

namespace online_content {

namespace fs = std::filesystem;

// "gold_total" is the cup for the first place in the list of total scores.
void MakeTournaments(const fs::path& from, const fs::path& to) {
  core::AssetBundleWriter screens;
  AddFiles(screens, {from / "screens", from / "trophies"});
  AddTexts(screens, ReadRecord<Texts>(from / "texts.json"));
  WriteResource("tournaments_default", screens.ToBytes(), to);

  for (const char* medal : {"gold", "silver", "bronze", "copper"})
    for (const auto& [list, drawing] : {std::pair("total", "_total"), {"max", "_best"}}) {
      // Ids and drawings name the lists differently: "tournaments_default_max_gold" is made from
      // "gold_best.svg". The drawing goes in as its SVG text, not painted.
      core::AssetBundleWriter trophy;
      AddAsset(trophy, "trophy", "Sprite",
               Read(from / "trophies" / (std::string(medal) + drawing + ".svg")));
      WriteResource("tournaments_default_" + std::string(list) + "_" + medal, trophy.ToBytes(), to);
    }
}

}  // namespace online_content
