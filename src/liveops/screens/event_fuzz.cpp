/*
 * Feeds altered event files to the code that loads and shows an event, and plays through what
 * opens. The first line of an input names the event type and the file; the rest takes that file's
 * place in a served event. Then the banner, the event's screen, its levels and the finish window
 * are run and drawn. Stripped packages and the renderer are kept in statics from input to input,
 * so that only the altered part is built anew. At the start an empty folder gets seeds taken from
 * the same kind of served event.
 */
#include "engine/draw/renderer.h"
#include "liveops/screens/banner/live_ops_banner_view.h"
#include "liveops/screens/map/live_ops_map_screen_vc.h"
#include "liveops/screens/postcard/postcard_screen_vc.h"
#include "liveops/screens/test_event_screens.h"
#include "ui/localization/test_languages.h"

// Plays an event in which one file is another one. Inputs are that file, with a line before it that
// says where it belongs: "map/level.xml", "postcard/LiveOpsBundleData", "map/levels", "map/texts"
// or "map/list".

namespace liveops {
namespace {

// The test fixture is used here outside a test run. TestBody is defined because a test class is
// abstract without it. Each input gets an object of its own, so only the statics live on.
struct Event : EventScreensTest {
  void TestBody() override {}
  ui::TestLocalization texts{ui::MakeLanguages({{"en", {"ok=OK"}}}), "en"};

  static const char* Windows(LiveOpsEventType type) {
    return type == LiveOpsEventType::map ? R"(
        "LiveOpsMapScreenVc event/map", "EventRewardPopUpVc event/reward",
        "LiveOpsEventTutorialPopUpVc event/tutorial")"
                                         : R"(
        "PostcardScreenVc event/postcards", "EventRewardPopUpVc event/reward",
        "LiveOpsEventTutorialPopUpVc event/tutorial")";
  }
  // Something of that size that costs no time.
  static engine::Sprite Coarse(const engine::Sprite& sprite) {
    // A sprite of 210 by 90 units becomes 11 by 5 pixels: rounding up keeps at least one pixel of
    // any size above zero. The same scale goes into the new sprite, so its size in units stays
    // about the same.
    constexpr float PixelsPerUnit = 0.05f;
    const engine::Vec2 size = sprite.NativeSize() * PixelsPerUnit;
    const int width = int(std::ceil(size.X)), height = int(std::ceil(size.Y));
    return engine::Sprite::FromPixels(
        width, height, std::vector<std::uint8_t>(std::size_t(width * height * 4), 200),
        PixelsPerUnit);
  }
  // All of a package but one asset and the pictures, made once for each. Those are known without
  // it.
  static core::AssetBundleWriter Without(const std::string& package, const engine::Bytes& content,
                                         const core::AssetBundle::Asset& left) {
    static std::map<std::string, core::AssetBundleWriter> known;
    // The key joins package, type and name. When it is known already, the loop below runs over an
    // empty list and the kept writer is used, so the content must be the same whenever a key comes
    // again.
    const auto [found, isNew] = known.try_emplace(package + left.Type + left.Name);
    auto bundle = core::AssetBundle::Open(content);
    for (const auto& [name, type] :
         isNew ? bundle->Assets() : std::vector<core::AssetBundle::Asset>()) {
      const engine::Bytes asset = bundle->Load(type, name).value();
      if (type == "Sprite") {
        engine::Sprite::Provide("event/" + name, Coarse(engine::Sprite::FromFileContent(asset)));
      } else if (type != left.Type || name != left.Name) {
        EXPECT_TRUE(found->second.Add({name, type}, asset));
      }
    }
    // The caller gets a copy and can add its asset without changing the kept one.
    return found->second;
  }
  void Replace(const std::string& package, std::string name, const std::string& text) {
    // "level.xml" means the template named level. Any other name is an asset's type, and that
    // asset has an empty name: "LiveOpsBundleData" becomes {"", "LiveOpsBundleData"}.
    const bool isTemplate = name.ends_with(".xml");
    if (isTemplate) name.resize(name.size() - 4);
    const core::AssetBundle::Asset asset = isTemplate ? core::AssetBundle::Asset{name, "Template"}
                                                      : core::AssetBundle::Asset{"", name};
    // Maps and postcards use the same package paths, so the event type goes into the key. It is
    // read from the list, which must have its entry before this is called.
    auto bundle = Without(package + std::to_string(int(list.content[0].seasonal_type)),
                          service.Files[package], asset);
    // If the writer does not take the asset, the package is served as it was.
    if (bundle.Add(asset, engine::ToBytes(text))) service.Files[package] = bundle.ToBytes();
  }

  void ServeTexts(const std::string& text) {
    core::AssetBundleWriter bundle;
    EXPECT_TRUE(bundle.Add({"en", "Texts"}, engine::ToBytes(text)));
    service.Files["/texts7"] = bundle.ToBytes();
  }

  void Publish(LiveOpsEventType type, const std::string& name, const std::string& text) {
    // The first input of a type serves the full event, strips the pictures from its packages and
    // keeps the files. Every input then starts from that copy, so no replacement reaches the next
    // one.
    static std::map<LiveOpsEventType, std::map<std::string, engine::Bytes>> packages;
    if (!packages.contains(type)) {
      Serve(7, 4, type, 3, Windows(type));
      for (const char* package : {"/screens7", "/banner7"})
        service.Files[package] =
            Without(package + std::to_string(int(type)), service.Files[package], {}).ToBytes();
      packages[type] = service.Files;
      // The entry that Serve made goes away, as List adds one below for each input, the first one
      // included.
      list.content.clear();
    }
    List(7, Local(4, 7)).seasonal_type = type;
    list.content[0].banner_pack = list.content[0].resource_pack;
    list.content[0].banner_pack->url = "/banner7";
    service.Files = packages[type];
    if (name == "levels")
      ServeLevels(7, {{"LiveOpsSequence", text}});
    else if (name == "texts")
      ServeTexts(text);
    else if (name == "banner.xml" || name == "LiveOpsBannerData")
      Replace("/banner7", name, text);
    else if (name != "list")
      Replace("/screens7", name, text);
  }

  void Look() {
    static engine::Renderer renderer;  // it knows the pictures already
    // Things are drawn a tenth of a second after a change and again a second later, so both the
    // beginning of a motion and what follows are seen.
    for (const double seconds : {0.1, 1.0}) {
      Pass(seconds);
      renderer.Prepare();
    }
  }
  void Play(LiveOpsEventType type, const std::string& name, const std::string& text) {
    Publish(type, name, text);
    if (name == "list") {
      // A list is no part of a package: it takes the place of all the events served. One that
      // cannot be read ends the run here.
      const auto read = engine::FromJson<LiveOpsConfig>(text);
      if (!read) return;
      list = *read;
    }
    Open();
    const engine::Ref event = controller->CurrentEvent();
    if (!event) return;
    if (event->Banner)
      if (auto* banner = event->Banner->Instantiate<LiveOpsBannerView>(nullptr)) {
        banner->ShowActiveState(*event, [] {});
        Look();
        banner->Owner().Destroy();
      }
    // The second round opens the screen again after the wins of the first. The event may be gone
    // by then, so it is asked for anew here and before the finish window.
    for (int times = 0; times < 2 && event; ++times) {
      if (!controller->OpenLiveOpsEventScreen(LiveOpsScreenPlacement::WinScreen)) break;
      Look();
      PressBack();
      Look();
      manager->CloseAll();
      // The loop goes over a copy, so wins that change the event's levels do not disturb it.
      const std::vector<LiveOpsLevel> levels = controller->GetAllLevels();
      for (const LiveOpsLevel& level : levels)
        if (level.LevelNum < 20) Win(level.LevelId);
    }
    if (!event || !event->IsInitialized()) return;
    manager->Open<EventFinishedPopUpVc>({.FinishStatus = EventFinishStatus::All}, true);
    Look();
  }

  void WriteSeeds(const std::filesystem::path& folder, LiveOpsEventType type) {
    const auto write = [&](const std::string& name, const std::string& text) {
      const std::string kind(engine::EnumName(type));
      // The seed has the form that inputs are read in: the file map_levels begins with the line
      // "map/levels".
      engine::WriteWhole(folder / (kind + "_" + name), kind + "/" + name + "\n" + text);
    };
    Serve(7, 4, type, 3, Windows(type));
    for (const char* package : {"/screens7", "/banner7"}) {
      auto bundle = core::AssetBundle::Open(service.Files[package]);
      // This is Replace the other way round: templates get their ".xml" back and other assets go
      // by their type. Pictures are left out, as the played packages have none.
      for (const auto& [name, kind] : bundle->Assets())
        if (kind != "Sprite")
          write(kind == "Template" ? name + ".xml" : kind,
                engine::ToText(*bundle->Load(kind, name)));
    }
    write("levels", engine::ToJson(Sequence()));
    write("texts", R"({"LocalizationList": [{"Key": "liveops_title", "Value": "<b>Valley</b>"},
        {"Key": "liveops_stage", "Value": "<size=120%>Stage</size> {0:00}"}]})");
    // Another event is served first, so the list seed holds two of them.
    Serve(8, 11, type);
    write("list", engine::ToJson(list));
  }
};

}  // namespace
}  // namespace liveops

// An empty folder of inputs gets the files of the season.
extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
  // Only the last argument is looked at, and a folder that has inputs already is left as it is.
  const std::filesystem::path last = (*arguments)[*count - 1];
  if (std::filesystem::is_directory(last) && std::filesystem::is_empty(last))
    for (const auto type : engine::EnumValues<liveops::LiveOpsEventType>())
      liveops::Event().WriteSeeds(last, type);
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  const std::string input(data, data + size);
  const std::size_t end = input.find('\n'), slash = input.find('/');
  // Without a slash its position is npos, which is greater than any end, so that input is turned
  // away too. The -1 tells libFuzzer not to keep the input in its corpus.
  if (end == input.npos || slash > end) return -1;
  const auto type = engine::EnumFrom<liveops::LiveOpsEventType>(input.substr(0, slash));
  if (!type) return -1;
  liveops::Event event;
  engine::Guard("an event", [&] {  // as whatever a player does
    // In "map/levels" the slash is at 3 and the line ends at 10, so the name is the 6 characters
    // from 4 on, and the content starts at 11.
    event.Play(*type, input.substr(slash + 1, end - slash - 1), input.substr(end + 1));
  });
  return 0;
}
