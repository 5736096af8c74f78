#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/app/app_options.h"
#include "engine/device/device_profile.h"
#include "engine/draw/pictures/sprite.h"
#include "engine/scene/world.h"

namespace engine {

class Renderer;

// The running program: a window, a clock, a world, and the order of a frame.
class App : public Trackable {
 public:
  static App& Get();

  // Fails, with a text for the player, where there is no display.
  explicit App(const AppOptions& options);
  ~App() override;

  const AppOptions& Options() const { return _options; }
  engine::World& World() { return *_world; }
  engine::Renderer& Renderer();  // made when the first picture is wanted

  // Frames until Quit, at the pace of the screen; sleeps while nothing moves or happens.
  int Run();
  // What Run does last: tells everybody, and writes what is not yet on the disk.
  void End();
  // The program was started again, and this is what for: see IsOnlyCopy.
  Event<const std::string&> ErrandCame;
  // One frame. The clock has been moved before, if it is held.
  void Frame();
  // Ends the program after this frame, in order; `status` is what Run returns.
  void Quit(int status = 0) {
    _isQuitting = true;
    _status = status;
  }
  bool IsQuitting() const { return _isQuitting; }
  // Everything that is alive makes way for an empty world after this frame; `begin` fills it.
  void BeginAnew(std::function<void()> begin) { _begin = std::move(begin); }
  // Tells the player why the program ends: in the terminal, and in a box where there is a display.
  static void ShowFailure(const std::string& why);

  // What the desktop shows for the window.
  void SetIcon(const Sprite& icon);

  // The window's own doings, also for the driver.
  void Minimise();
  void Restore();
  void Focus(bool focused);
  bool IsMinimised() const { return _isMinimised; }
  // Gives the window another size: points of the desktop or, without one, pixels of the picture.
  void Resize(Vec2 size);
  // Width and height change places. A phone stays upright.
  void Turn();

  struct Statistics {
    long Frames = 0;
    long DrawnFrames = 0;
  };
  const Statistics& Counted() const { return _counted; }

 private:
  struct Window;
  void RunFrame();
  void MakeWorld();
  void OnMinimised();
  double SecondsUntilDue() const;
  bool TakeEvents();  // whether something was pressed
  void Draw();
  void ComeWithFirstPicture();
  void FitScreen();
  std::string PlaceKey() const;  // of the preference that keeps the window's place
  void KeepPlace();

  AppOptions _options;
  std::unique_ptr<Window> _window;
  Vec2 _pictureSize;  // where there is no window
  std::unique_ptr<engine::World> _world;
  std::unique_ptr<engine::Renderer> _renderer;
  std::function<void()> _begin;
  Statistics _counted;
  bool _isQuitting = false;
  int _status = 0;
  bool _isMinimised = false;
  bool _isLoading = false;  // the last frame made a scene, and was not drawn
  bool _isFocused = true;
};

}  // namespace engine
