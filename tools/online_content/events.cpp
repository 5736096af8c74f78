/*
 * Builds the packages and week lists of events from folders of themes, screens, texts and levels.
 * Events::Make walks through the plans and calls Add for each week, which has the other Make
 * methods pack what that week needs, then adds a line about it to the events and one to the
 * awards. All packages go through Store, which makes each name once and asks Versions for the date
 * of its contents unless it is given one.
 */
#include "events.h"

#include <functional>
#include <map>
#include <stdexcept>

#include "bundles.h"
#include "core/packages/hash_value.h"
#include "core/util/text_extensions.h"
#include "core/util/texture_encoder.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "liveops/content/live_ops_config.h"
#include "liveops/events/live_ops_levels.h"

namespace online_content {
namespace {

namespace fs = std::filesystem;

using Names = std::vector<std::string>;
using Resource = liveops::LiveOpsConfigResource;
using Sequence = liveops::LiveOpsSequence;

// Since when each package is as it is: players download again what is newer than theirs. The
// sources know it; of packages that have changed since, the last build does.
class Versions {
 public:
  // The order matters: the sources come last, so that their date wins in Of where both lists know
  // the same contents.
  Versions(const fs::path& from, const fs::path& to) : _file(to / "versions.json") {
    if (fs::exists(_file)) _known.push_back(ReadRecord<Packages>(_file));
    _known.push_back(ReadRecord<Packages>(from / "versions.json"));
  }

  // Compares a short hash of the package with those in the lists: if one is the same, its date is
  // kept, otherwise the date is that of this build. A name that a list lacks gives an empty record
  // there, which matches no hash.
  std::string Of(const std::string& name, const engine::Bytes& package) {
    Package& made = _made[name];
    made.hash = HashOfPackage(package).substr(0, 16);
    for (Packages& known : _known)
      if (const Package& same = known[name]; same.hash == made.hash) made.since = same.since;
    if (made.since.empty()) made.since = _now;
    return made.since;
  }
  void Save() const { Write(_file, engine::ToJson(_made, 1) + "\n"); }

 private:
  struct Package {
    std::string hash, since;
    using Described = engine::Fields<&Package::hash, &Package::since>;
  };
  using Packages = std::map<std::string, Package>;

  static std::string Now() {
    engine::DateTime now = engine::Clock::Get().UtcNow();
    now.Ticks -= now.Ticks % engine::DateTime::TicksPerSecond;
    return now.ToText();
  }

  const fs::path _file;
  // Taken once, so that all packages new in this build share a date.
  const std::string _now = Now();
  std::vector<Packages> _known;
  Packages _made;
};

class Events {
 public:
  Events(fs::path from, fs::path to) : _from(std::move(from)), _to(std::move(to)) {}
  void Make();

 private:
  // A map has no pictures and a postcard event has some: that is how the methods tell the two
  // apart, while Kind serves for names and folders. Name gives "valley_back" for a map turned
  // round.
  struct Event {
    std::string Kind, Theme;  // "map" and "valley"
    bool IsBack = false;      // a map the other way round
    Names Pictures;           // the themes of its postcards
    // Of what is made for this event alone.
    std::string Name() const {
      return Pictures.empty() ? Theme + (IsBack ? "_back" : "") : core::Joined(Pictures, "_");
    }
  };

  void Add(const Event& event);
  // Several events may share a package: it is made once.
  Resource Store(const std::string& name, const std::function<engine::Bytes()>& make,
                 std::string since = {});
  Resource MakeLevels(const Event& event);
  Resource MakeTexts(const Event& event);
  Resource MakeLook(const Event& event, const Values& values);
  Resource MakeBanner(const Event& event, const Values& values);
  Resource MakeAwards(const Event& event, const std::string& since);

  fs::path ThemeFolder(const std::string& theme) const { return _from / "themes" / theme; }
  Names AwardsOf(const Event& event) const;

  const fs::path _from, _to;
  // Has to stay below _from and _to, as members are initialised in the order of their declaration
  // and this one reads both.
  Versions _versions{_from, _to};
  std::map<std::string, Resource> _resources;
  std::string _events, _awards;  // a line for each week
};

// Packages ----------------------------------------------------------------------------------------

Resource Events::Store(const std::string& name, const std::function<engine::Bytes()>& make,
                       std::string since) {
  Resource& resource = _resources[name];
  // An id other than 0 marks a package already made: a later event with the same name gets it, and
  // its own make isn't called.
  if (resource.id != 0) return resource;
  const engine::Bytes package = make();
  // Without the top bit the id can't be negative as an int.
  resource.id = int(core::HashValue::Hash(name) & 0x7FFFFFFF);
  resource.url = "packages/" + name;
  resource.size = int(package.size());
  // With a date from the caller Versions isn't asked, so the package doesn't come into
  // versions.json.
  resource.updated_at = since.empty() ? _versions.Of(name, package) : std::move(since);
  Write(_to / resource.url, package);
  return resource;
}

Resource Events::MakeLook(const Event& event, const Values& values) {
  return Store("look/" + event.Name(), [&] {
    core::AssetBundleWriter bundle;
    const fs::path screens = _from / "screens";
    // The first folder wins where file names are the same, so a theme can replace a screen of its
    // kind, and a kind one that all share.
    AddFiles(bundle, {ThemeFolder(event.Theme), screens / event.Kind, screens}, values);
    for (std::size_t i = 0; i < event.Pictures.size(); ++i)
      AddAsset(bundle, "postcard_" + std::to_string(i + 1), "Sprite",
               Read(ThemeFolder(event.Pictures[i]) / "postcard.svg"));
    return bundle.ToBytes();
  });
}

Resource Events::MakeBanner(const Event& event, const Values& values) {
  return Store("banner/" + event.Theme, [&] {
    core::AssetBundleWriter bundle;
    AddFiles(bundle, {_from / "screens/banner"}, values);
    AddAsset(bundle, "icon", "Sprite", Read(ThemeFolder(event.Theme) / "icon.svg"));
    return bundle.ToBytes();
  });
}

// A text may be for all events, or as "valley/liveops_title" for those of a theme.
Resource Events::MakeTexts(const Event& event) {
  return Store("texts/" + (event.Pictures.empty() ? event.Theme : event.Name()), [&] {
    const auto all = ReadRecord<Texts>(_from / "texts.json");
    Texts own;
    for (const auto& [key, text] : all)
      if (key.find('/') == key.npos) own[key] = text;
    // Comes after the general texts, so that those of the theme replace them: for "valley" the key
    // "valley/liveops_title" loses its first 7 characters and becomes "liveops_title".
    for (const auto& [key, text] : all)
      if (key.starts_with(event.Theme + "/")) own[key.substr(event.Theme.size() + 1)] = text;
    for (std::size_t i = 0; i < event.Pictures.size(); ++i)
      own["liveops_postcard_name_" + std::to_string(i + 1)] =
          all.at(event.Pictures[i] + "/liveops_title");

    core::AssetBundleWriter bundle;
    AddTexts(bundle, own);
    return bundle.ToBytes();
  });
}

// Levels ------------------------------------------------------------------------------------------

// Each stage ends with an award.
Sequence ToSequence(const Names& stages, const Names& awards) {
  // Each stage is a string with one digit for the difficulty of each level. Stages "12" and "345"
  // give levels named 1 to 5, and rewards at 2 and 5, the number of levels up to the end of each
  // stage.
  Sequence sequence;
  if (stages.size() != awards.size())
    throw std::runtime_error("there are " + std::to_string(awards.size()) + " awards for " +
                             std::to_string(stages.size()) + " stages");
  for (int stage = 0; stage < int(stages.size()); ++stage) {
    for (const char difficulty : stages[stage])
      sequence.Levels.push_back(
          {stage, difficulty - '0', std::to_string(sequence.Levels.size() + 1)});
    sequence.Rewards.push_back({awards[stage], "award", int(sequence.Levels.size()), stage});
  }
  return sequence;
}

Resource Events::MakeLevels(const Event& event) {
  using Stages = std::map<std::string, Names>;
  // Goes by kind, not by theme: the names of awards are the same for all maps, so these can share
  // a package. The stages in levels.json have to be as many as AwardsOf gives, three for a map, or
  // ToSequence throws.
  const std::string name = event.Kind + (event.IsBack ? "_back" : "");
  return Store("levels/" + name, [&] {
    const Stages players =
        ReadRecord<std::map<std::string, Stages>>(_from / "levels.json").at(name);
    core::QPKPackageWriter package;
    const auto add = [&](const std::string& resource, const Names& stages) {
      const Sequence sequence = ToSequence(stages, AwardsOf(event));
      if (!package.AddResource(resource, engine::ToBytes(engine::ToJson(sequence))))
        throw std::runtime_error("can't pack " + resource);
    };
    for (const auto& [player, stages] : players) add("LiveOpsSequence_" + player, stages);
    add("LiveOpsSequence", players.at("2"));  // for whom nothing is known of
    return package.ToBytes();
  });
}

// Awards ------------------------------------------------------------------------------------------

Names Events::AwardsOf(const Event& event) const {
  if (event.Pictures.empty()) return {"medal_1", "medal_2", "medal_3"};
  Names names;
  for (std::size_t i = 1; i <= event.Pictures.size(); ++i)
    names.push_back("postcard_" + std::to_string(i));
  return names;
}

// Pictures for graphics chips, three pixels for a unit of the shelf. They are never the same to the
// last bit, and count as old as their drawings.
Resource Events::MakeAwards(const Event& event, const std::string& since) {
  const auto make = [&] {
    constexpr float MedalScale = 3, PostcardScale = 0.36F;
    core::QPKPackageWriter package;
    const Names names = AwardsOf(event);
    for (std::size_t i = 0; i < names.size(); ++i) {
      const bool isMedal = event.Pictures.empty();
      const fs::path drawing = isMedal ? ThemeFolder(event.Theme) / (names[i] + ".svg")
                                       : ThemeFolder(event.Pictures[i]) / "postcard.svg";
      const core::Pixels picture = Paint(drawing, isMedal ? MedalScale : PostcardScale);
      if (!package.AddResource(names[i], core::WritePvr(picture)))
        throw std::runtime_error(drawing.string() + " is too large");
    }
    return package.ToBytes();
  };
  return Store("awards/" + (event.Pictures.empty() ? event.Theme : event.Name()), make, since);
}

// Weeks -------------------------------------------------------------------------------------------

void Events::Add(const Event& event) {
  auto values = ReadRecord<Values>(ThemeFolder(event.Theme) / "look.json");
  // Set before the packages are made, as their templates are filled from these values; what is
  // added further down only reaches entry.json.
  values["prefix"] = event.Theme;
  values["side"] = event.IsBack ? "-1" : "1";
  for (std::size_t i = 0; i < event.Pictures.size(); ++i) {
    // With "valley" as the first picture, seam_1 is taken from seam_valley, or from seam if there
    // is no such value.
    const auto own = values.find("seam_" + event.Pictures[i]);
    values["seam_" + std::to_string(i + 1)] = own == values.end() ? values["seam"] : own->second;
  }
  // The look is used by its place below, as resources[1], so the order has to stay.
  const std::pair<const char*, Resource> resources[] = {{"levels", MakeLevels(event)},
                                                        {"look", MakeLook(event, values)},
                                                        {"texts", MakeTexts(event)},
                                                        {"banner", MakeBanner(event, values)}};
  // The reference holds while more values are added, as a std::map doesn't move its entries. Dates
  // are compared as text, which needs a format that sorts by time.
  std::string& newest = values["updated_at"];
  for (const auto& [name, resource] : resources) {
    values[name] = engine::ToJson(resource);
    newest = std::max(newest, resource.updated_at);
  }

  // Each week has awards of its own, so that they can be won again. Their list and that of events
  // write their ids differently.
  const Resource pictures = MakeAwards(event, resources[1].second.updated_at);
  const Names names = AwardsOf(event);
  // With an empty mark the first id is written as {id}1, with a quote as "{id}1". FillIn gets no
  // value called id here and leaves {id} in the text.
  const auto awards = [&](const std::string& mark) {
    std::string list;
    for (std::size_t i = 0; i < names.size(); ++i)
      list += (i ? ", " : "") + ("{\"id\": " + mark) + "{id}" + std::to_string(i + 1) + mark +
              ", \"name\": \"" + names[i] + "\"}";
    return FillIn(R"({"id": {id}, "updated_at": "{since}", "url": "{url}", "size": {size}, )"
                  R"("in_pack_type": "ETC", "awards": [{awards}]})",
                  {{"since", pictures.updated_at},
                   {"url", pictures.url},
                   {"size", std::to_string(pictures.size)},
                   {"awards", list}});
  };
  values["awards"] = awards("");
  values["kind"] = event.Kind;
  values["name"] = (event.Pictures.empty() ? "" : "postcards_") + event.Name();
  std::string entry = FillIn(Read(_from / "entry.json"), values);
  // Each event takes one line in event.weeks, so the line breaks of entry.json have to go.
  std::ranges::replace(entry, '\n', ' ');
  _events += entry + "\n";
  _awards += awards("\"") + "\n";
}

// Maps and postcards take turns. Postcards begin with the theme after that of the last map.
void Events::Make() {
  constexpr std::size_t Postcards = 4;
  // By now Versions has read the old versions.json, as it did so when Events was constructed; read
  // any later, the dates of the last build would be lost.
  fs::remove_all(_to);  // nothing of an earlier build stays
  fs::create_directories(_to);
  fs::copy(_from / "api", _to / "api", fs::copy_options::recursive);
  for (const auto& [day, themes] : ReadRecord<std::map<std::string, Names>>(_from / "plans.json")) {
    _events += "from " + day + "\n";
    _awards += "from " + day + "\n";
    // Each theme gives a map and then a set of postcards, first with all maps as they are, then
    // with all turned round: five themes make 20 weeks.
    for (const bool isBack : {false, true})
      for (std::size_t i = 0; i < themes.size(); ++i) {
        Add({"map", themes[i], isBack, {}});
        Event postcards{"postcard", "postcards", false, {}};
        // Wraps round the end of the list: with five themes and i = 3 the postcards show themes 4,
        // 0, 1 and 2. The round with turned maps has the same sets again, and Store hands out the
        // packages it has.
        for (std::size_t next = 1; next <= Postcards; ++next)
          postcards.Pictures.push_back(themes[(i + next) % themes.size()]);
        Add(postcards);
      }
  }
  Write(_to / "api/v1/event.weeks", _events);
  Write(_to / "api/v1/awards.weeks", _awards);
  // Comes last, when Of has seen all the packages that belong in the list.
  _versions.Save();
}

}  // namespace

void MakeEvents(const fs::path& from, const fs::path& to) { Events(from, to).Make(); }

}  // namespace online_content
