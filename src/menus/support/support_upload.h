#pragma once
#include <filesystem>

#include "engine/scene/component.h"
#include "ui/windows/i_windows_manager.h"

namespace menus {

// Sends the player's saved games to support, when he opens the link that support has given him.
// Any page can open it too, so he is asked first. Where to is said by the game's own settings and
// by nothing else; without an address nothing is sent. All that is sent at a time shares one
// window, which shows how far it is.
class SupportUpload : public engine::Component {
 public:
  void Initialize(ui::IWindowsManager& windows, std::string address);
  void Ask();
  bool IsRunning() const { return _isRunning; }

 private:
  struct File {
    std::filesystem::path Path;
    std::string Name;
  };
  void Begin();
  std::vector<File> FindFiles() const;
  engine::Routine Send(std::vector<File> files);

  engine::Ref<ui::IWindowsManager> _windows;
  std::string _address;  // with a slash at its end
  bool _isRunning = false;

 public:
  using Described = engine::Fields<>;
};

}  // namespace menus
