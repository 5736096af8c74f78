/*
 * Builds the whole tree that a server would send from the content folder. MakeAll first copies the
 * plain answers and turns cups into picture bundles, then runs the makers for events, tournaments,
 * medals, months and goals. Pictures go from a drawing through Paint and ToPng into a bundle,
 * which WriteResource stores with its answer. Two of the later steps work on files that the
 * copying has put in place, so it has to come first.
 */
#include "making.h"

#include <stdexcept>

#include "../level_packs/packing.h"
#include "core/packages/asset_bundle.h"
#include "core/util/text_format.h"
#include "engine/draw/renderer.h"
#include "events.h"
#include "files.h"

namespace online_content {
namespace {

namespace fs = std::filesystem;

// Goes through a file in the target folder, as WritePng writes to a path. That folder must exist,
// and the file is removed before any failure is reported, so it doesn't end up among the content.
engine::Bytes ToPng(core::Pixels picture, const fs::path& to) {
  const engine::Image8 image{picture.Width, picture.Height, std::move(picture.Rgba)};
  const fs::path file = to / "picture.png";
  const auto png =
      engine::WritePng(image, file) ? engine::ReadBytes(file) : std::optional<engine::Bytes>();
  fs::remove(file);
  if (!png) throw std::runtime_error("can't write a picture");
  return *png;
}

void MakePicture(const std::string& id, const fs::path& drawing, float scale, const fs::path& to) {
  core::AssetBundleWriter bundle;
  if (!bundle.Add({"picture", "Sprite"}, ToPng(Paint(drawing, scale), to)))
    throw std::runtime_error(drawing.string() + " is too large");
  WriteResource(id, bundle.ToBytes(), to);
}

void MakeCup(const fs::path& drawing, const fs::path& to) {
  // "cups/a.svg" gives "cups/a" at three times its size and "cups/a_large" at eight times.
  const std::string id = "cups/" + drawing.stem().string();
  MakePicture(id, drawing, 3, to);
  MakePicture(id + "_large", drawing, 8, to);
}

// Those of the events' themes, for what was won in an earlier edition.
void MakeMedals(const fs::path& themes, const fs::path& to) {
  for (const fs::directory_entry& theme : fs::directory_iterator(themes))
    for (const char* grade : {"1", "2", "3"}) {
      const fs::path drawing = theme.path() / (std::string("medal_") + grade + ".svg");
      // A theme may lack some grades or all of them; those are passed over.
      if (fs::exists(drawing))
        MakePicture("medals/" + theme.path().filename().string() + "_" + grade, drawing, 3, to);
    }
}

// The packs of levels that the catalogue leads to; it names their version, so that whoever has them
// hears of others.
void MakeMonths(const fs::path& levels, const fs::path& to) {
  std::string all;
  int month = 0;
  // Files are numbered from 1 in the order in which PackMonths returns the packs.
  for (const engine::Bytes& pack : level_packs::PackMonths(levels)) {
    Write(to / "daily/levels" / core::Format("{0:00}.qpk", ++month), pack);
    // Hashes what the packs hold, so that the version stays the same when another machine
    // compresses them differently.
    all += HashOfPackage(pack);
  }
  const fs::path catalogue = to / "daily/api/v1/dc-content.months";
  // A catalogue that can't be read counts as empty, and so fails below for want of the blank.
  std::string text = engine::ReadText(catalogue).value_or("");
  const std::string blank = "{levels}";
  const std::size_t at = text.find(blank);
  if (at == text.npos) throw std::runtime_error("the catalogue has no place for " + blank);
  // Fills the first blank only, and uses it up: the catalogue must be copied afresh before this
  // can run again.
  Write(catalogue, text.replace(at, blank.size(), HashOf(engine::ToBytes(all)).substr(0, 16)));
}

}  // namespace

void MakeAll(const fs::path& from, const fs::path& to) {
  fs::create_directories(to);
  const fs::path online = from / "online";
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(online)) {
    if (!entry.is_regular_file()) continue;
    const fs::path path = entry.path().lexically_relative(online);
    // The first part of the relative path decides. Cups are painted here, events and tournaments
    // are left to their own makers below, and the rest is copied to the same place.
    if (*path.begin() == "cups")
      MakeCup(entry.path(), to);
    else if (*path.begin() != "events" && *path.begin() != "tournaments")
      Write(to / path, engine::ReadBytes(entry.path()).value_or(engine::Bytes()));
  }
  MakeEvents(online / "events", to / "events");
  MakeTournaments(online / "tournaments", to);
  MakeMedals(online / "events/themes", to);
  // Edits the copy of the catalogue made by the loop above.
  MakeMonths(from / "levels/daily", to);
  // Takes its balance texts from the copies in "goals/balance", and removes them once they are
  // packed.
  MakeGoals(from / "levels", to / "goals");
}

}  // namespace online_content
