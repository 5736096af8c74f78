/*
 * Packs the goals of the day for download: one package with the balance texts, and numbered
 * packages with the ids of the secret levels. WritePack makes both kinds and returns a version,
 * which goes into the answer that leads to the package. The raw balance texts must already lie in
 * the target folder, since they are read there and then replaced by their package.
 */
#include <stdexcept>

#include "../levels/collection.h"
#include "core/packages/qpk_package_writer.h"
#include "engine/base/json.h"
#include "files.h"
#include "making.h"
#include "todays_goals/content/todays_goals_content.h"

namespace online_content {
namespace {

namespace fs = std::filesystem;

// Packs texts by their names, and tells the version.
std::string WritePack(const std::map<std::string, std::string>& texts, const fs::path& file) {
  core::QPKPackageWriter package;
  std::string all;
  for (const auto& [name, text] : texts) {
    if (!package.AddResource(name, engine::ToBytes(text)))
      throw std::runtime_error(name + " is too large");
    // The version comes from the texts in the map's sorted order, not from the packed bytes, so
    // compressing them differently doesn't change it.
    all += text;
  }
  Write(file, package.ToBytes());
  return HashOf(engine::ToBytes(all)).substr(0, 16);
}

}  // namespace

void MakeGoals(const fs::path& levels, const fs::path& to) {
  std::map<std::string, std::string> balance;
  // The stem becomes the resource's name, so "Sequence.json" is asked for as "Sequence". The map
  // also sorts the files, which a directory lists in no certain order.
  for (const fs::directory_entry& file : fs::directory_iterator(to / "balance"))
    balance[file.path().stem()] = Read(file.path());
  // Only after the texts are in memory: this deletes the folder they came from.
  fs::remove_all(to / "balance");
  const std::string version = WritePack(balance, to / "balance.qpk");
  Write(to / "api/v1/tdg-balance", R"({"url": "balance.qpk", "updated_at": ")" + version + "\"}\n");

  // Who plays one each day meets the first one again after all the others.
  constexpr std::size_t LevelsInPack = 40;
  const std::size_t all = levels::ReadLevels((levels / "secret/easy.txt").string()).size();
  todays_goals::TodaysGoalsBackendContentModel packs;
  // Ids count from 1. The inner loop moves the id on, so 90 levels would give packs of 40, 40 and
  // 10, and no levels give no packs.
  for (std::size_t id = 1; id <= all;) {
    todays_goals::TodaysGoalsLevelsPackContentModel pack;
    while (id <= all && pack.Content.size() < LevelsInPack)
      pack.Content.push_back(std::to_string(id++));
    // Counts up before the entry is built below, so the file's name, the entry's sequence and the
    // final maximum agree.
    const std::string url = "levels/" + std::to_string(++packs.max_sequence) + ".qpk";
    packs.content.push_back(
        {packs.max_sequence, url, WritePack({{"Content", engine::ToJson(pack)}}, to / url)});
  }
  Write(to / "api/v1/tdg-content", engine::ToJson(packs) + "\n");
}

}  // namespace online_content
