/*
 * Adds two driver commands: one opens a window in the stage scene, the other takes pictures of
 * several and writes them into one file. Both go through the same steps: open the scene, let its
 * manager show the window by name, then wait until it has come. Failures travel as exceptions,
 * which lets the picture command gather them and go on with the next window.
 */
#include "ui/gallery/window_commands.h"

#include <cmath>
#include <stdexcept>

#include "core/container/project_context.h"
#include "engine/draw/renderer.h"
#include "engine/testing/driver.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "ui/gallery/window_stage.h"

namespace ui::gallery {
namespace {

using engine::Driver;
using engine::Node;
using engine::Vec2;

// Long enough for a window to come, and for what moves in it.
constexpr double ComingSeconds = 2;

// Opens the scene on each call, so the manager is the one of the scene just opened. Ask again
// rather than keep the reference over another call. A failed answer of the driver becomes an
// exception.
StageWindowsManager& Stage(Driver& driver) {
  if (const std::string answer = driver.Run("open gallery/window"); Driver::IsFailure(answer))
    throw std::runtime_error(answer);
  return *engine::World::Get().FindAny<StageWindowsManager>();
}

std::string ShowWindow(Driver& driver, const Driver::Words& words) {
  Stage(driver).Show(words[0]);
  driver.Wait(ComingSeconds);
  return "ok";
}

// A sheet with pictures in rows, each over its name.
class PictureSheet {
 public:
  explicit PictureSheet(Driver& driver) : _driver(driver) {}

  // What is seen now.
  void Add(const std::string& name) {
    engine::Renderer& renderer = _driver.Program().Renderer();
    renderer.Prepare();
    engine::Image8 seen = renderer.Read();
    _pictures.push_back(
        {name, engine::Sprite::FromPixels(seen.Width, seen.Height, std::move(seen.Rgba))});
  }

  bool Write(const std::string& file) const {
    constexpr float gap = 24, caption = 28, tileHeight = 640;
    const Vec2 screen = engine::World::Get().ScreenSize();
    // Tiles keep the shape of the screen at a fixed height: a screen of 400 by 800 gives 320 by
    // 640, and a step of 344 by 692 with gap and caption.
    const Vec2 tile{std::round(tileHeight * screen.X / screen.Y), tileHeight};
    // As wide as it is high, about.
    const Vec2 step = tile + Vec2{gap, gap + caption};
    const int count = int(_pictures.size());
    // With six pictures and that step, sqrt(6 * 692 / 344) is about 3.5 and rounds to 3 columns.
    // At least one column is kept, since without pictures the root is 0 and the next line divides
    // by it.
    const int columns = std::max(1, int(std::round(std::sqrt(float(count) * step.Y / step.X))));
    // Rounds up, so a last row that is not full still gets its place: 7 pictures in 3 columns make
    // 9 / 3 = 3 rows.
    const int rows = (count + columns - 1) / columns;
    // On a narrow screen a single picture can come out at 2 columns; the smaller number keeps the
    // sheet from being wider than its pictures.
    const Vec2 size{gap + float(std::min(columns, count)) * step.X, gap + float(rows) * step.Y};

    Node& sheet = Place(nullptr, {0, 0, size.X, size.Y});
    sheet.Add<engine::Image>().SetColor(*engine::Color::Parse("#808080"));
    for (int i = 0; i < count; ++i) {
      const float x = gap + float(i % columns) * step.X;
      // The first row has the highest value and each further row lies one step lower. Six pictures
      // on a sheet 1408 high: the second row has its top at 1408 - 24 - 692 = 692, and its
      // pictures end at 692 - 28 - 640 = 24, just the gap.
      const float top = size.Y - gap - float(i / columns) * step.Y;
      auto& name = Place(&sheet, {x, top - caption, tile.X, caption}).Add<engine::Text>();
      name.SetText(_pictures[i].Name);
      name.SetAutoSize(10, 20);
      Place(&sheet, {x, top - caption - tile.Y, tile.X, tile.Y})
          .Add<engine::Image>()
          .SetSprite(_pictures[i].Picture);
    }
    const engine::Image8 drawn = _driver.Program().Renderer().Draw(sheet, int(size.X), int(size.Y));
    // The sheet was made without a parent, so it is taken away here, once its pixels are in the
    // image.
    sheet.Destroy();
    return engine::WritePng(drawn, file);
  }

 private:
  struct Picture {
    std::string Name;
    engine::Sprite Picture;
  };

  // Anchors and pivot are all at the zero corner, so a place is given in plain sheet units, by its
  // least corner and its size.
  static Node& Place(Node* parent, const engine::Rect& place) {
    Node& node = Node::Make("", parent);
    node.SetAnchors({0, 0}, {0, 0});
    node.SetPivot({0, 0});
    node.SetSizeDelta(place.Size());
    node.SetPosition(place.Min());
    return node;
  }

  Driver& _driver;
  std::vector<Picture> _pictures;
};

// The first word is the file, the others are names. Without names it takes the window on top now
// and then all that the catalogues name.
std::string TakePictures(Driver& driver, const Driver::Words& words) {
  std::vector<std::string> names(words.begin() + 1, words.end());
  PictureSheet sheet(driver);
  if (names.empty()) {
    // The present window first: what is played in it can't be seen when it stands by itself.
    const auto* windows = core::ProjectContext::GetInstance<IWindowsManager>();
    const IWindowController* top = windows ? windows->GetTop() : nullptr;
    const std::string present = top ? engine::ShortName(top->ViewType()) : "";
    if (top) sheet.Add(present);
    names = Stage(driver).AllWindows();
    // It already has its picture from the running game, so it is not shown a second time.
    std::erase(names, present);
  }
  std::string failures;
  for (const std::string& name : names) {
    // One window that fails does not stop the others; its name and reason go into the answer.
    try {
      ShowWindow(driver, {name});
      sheet.Add(name);
    } catch (const std::exception& failure) {
      failures += (failures.empty() ? "" : "; ") + name + ": " + failure.what();
    }
  }
  // Written before the failures are reported, so the file holds the pictures that did succeed.
  if (!sheet.Write(words[0])) throw std::runtime_error("can't write " + words[0]);
  if (!failures.empty()) throw std::runtime_error(failures);
  return "ok";
}

}  // namespace

// Both commands read their first word without looking, so each has to ask for at least one.
void AddWindowCommands() {
  Driver::AddCommand({"window", "window NAME", 1, 1, ShowWindow, "opens a window by itself"});
  Driver::AddCommand({"pictures", "pictures FILE [NAME...]", 1, 1000, TakePictures,
                      "puts windows, or all of them, side by side"});
}

}  // namespace ui::gallery
