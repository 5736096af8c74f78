/*
 * Opens, closes and caches windows. A call such as Push or Back goes to the navigation stack;
 * GetController answers with a cached controller or makes one from the first catalogue that has
 * its template, and TellOpened then raises the events. Initialize has to come first, since it
 * creates the stack and takes the catalogues. The lists of controllers and views, and the record
 * of which catalogue supplied which view type, have to agree, so Forget and RemoveSceneSettings
 * clear them together. Changes of windows run under a BackActionGuard, which looks after OnEscape.
 */
#include "ui/windows/windows_manager.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "engine/ui/layout/layout.h"
#include "ui/windows/back_button.h"

namespace ui {
namespace {

constexpr const char* Tag = "[LumoUI] ";

// Being noreturn, it can end functions that return a reference without a return of their own.
[[noreturn]] void Fail(const std::string& problem) {
  engine::LogError(Tag + problem);
  throw std::runtime_error(Tag + problem);
}

// What can't be opened must not stay on the screen.
template <class Step>
void OrDestroy(engine::Node& window, Step step) {
  try {
    step();
  } catch (...) {
    window.Destroy();
    throw;
  }
}

}  // namespace

// Every change of windows takes the back action away, and the next window brings its own. One that
// stays on top and goes on taking input gets its action back.
class WindowsManager::BackActionGuard {
 public:
  // Takes the action out at once, so that an empty OnEscape afterwards means that no window has
  // set a new one during the change.
  explicit BackActionGuard(WindowsManager& manager)
      : _manager(manager),
        _top(manager.GetTop()),
        _onEscape(std::exchange(manager.OnEscape, {})) {}
  ~BackActionGuard() {
    // When a Close ends a window further down, say, the top one is the same and still subscribed,
    // so it gets its action back. A top window that has subscribed anew has set OnEscape itself,
    // and that one stays. The reference to the old top is empty if the window was destroyed
    // meanwhile.
    const bool isSame = _top && _top.Get() == _manager.GetTop() && _top->IsSubscribed();
    if (isSame && !_manager.OnEscape) _manager.OnEscape = std::move(_onEscape);
  }

 private:
  WindowsManager& _manager;
  engine::Ref<IWindowController> _top;
  Action _onEscape;
};

// Life ------------------------------------------------------------------------------------------

void WindowsManager::OnCreate() {
  _orientation = GetOrientation();
  engine::World::Get().ScreenChanged.Add<&WindowsManager::OnScreenChanged>(this);
  engine::World::Get().BeforeUnload.Add<&WindowsManager::OnSceneUnload>(this);
}

void WindowsManager::OnSceneUnload(engine::Scene* scene) {
  // The event comes for other scenes too; those leave the windows alone.
  if (Owner().IsBelow(scene->Root())) Unload();
}

void WindowsManager::Initialize(ILocalizationListener* localization) {
  Catalogues named;
  // Names without a catalogue are passed over. The order is kept, and it counts: the first
  // catalogue with a template for a window supplies it.
  for (const std::string& name : settings)
    if (auto catalogue = UiSceneSettings::Named(name)) named.push_back(std::move(catalogue));
  Initialize(std::move(named), localization);
}

void WindowsManager::Initialize(Catalogues settings, ILocalizationListener* localization) {
  Initialize(std::move(settings), std::make_unique<core::DeviceTypeProvider>(), localization);
}

void WindowsManager::Initialize(Catalogues settings,
                                std::unique_ptr<core::IDeviceTypeProvider> deviceType,
                                ILocalizationListener* localization) {
  // Has to come before the catalogues are replaced: _viewTypesPerSettings has their bare addresses
  // as keys, and Unload clears it while they are still there.
  Unload();
  _orientation = GetOrientation();
  _catalogues = std::move(settings);
  _deviceTypeProvider = std::move(deviceType);
  _localizationProvider = localization;
  if (auto* scaler = Owner().Get<ICanvasScaler>()) scaler->ApplyDefaultReferenceResolution();

  _stack = std::make_unique<NavigationStack>(*this);
  _stack->WindowClosed = [this](IWindowController* window) {
    WindowClosed.Raise(window);
    WindowClosedStatic.Raise(window, this);
  };
  if (auto* backKey = Owner().Get<IBackButtonListener>())
    backKey->BackClick = [this] { OnBackClick(); };
  _isInitialized = true;
}

void WindowsManager::Unload() {
  const BackActionGuard guard(*this);
  // The stack lets go of its windows first, then the controllers are unloaded, and last the views
  // that remain.
  if (_stack) _stack->Unload();
  // The list is emptied before the loop, so whatever an Unload calls back into finds no cached
  // window, and can't change the list that is being walked.
  for (const CachedController& cached : std::exchange(_windowControllers, {}))
    if (cached.Window) cached.Window->Unload();
  // What is left are views for the other orientation.
  for (const WindowViewInstance& view : std::exchange(_windowViews, {}))
    if (view.Instance) view.Instance->Unload();
  _viewTypesPerSettings.clear();
}

// Changing windows ------------------------------------------------------------------------------

NavigationStack& WindowsManager::Stack() {
  // Opening without Initialize is an error of the program and throws. Back, Close and CloseAll
  // check for themselves and do nothing then.
  if (!_stack) throw std::logic_error("the windows manager is not initialized yet");
  return *_stack;
}

// Passes null through without an event. The callers' guards are still alive while the handlers
// run, so if a handler opens a further window, the top has changed and the outer guard restores
// nothing. The caller still gets the window named here.
IWindowController* WindowsManager::TellOpened(IWindowController* window) {
  if (window) {
    OpenWindow.Raise(window);
    OpenWindowStatic.Raise(window, this);
  }
  return window;
}

IWindowController* WindowsManager::Push(const WindowType& type,
                                        const NavigationStack::HandOver& handOver, bool isPopup,
                                        WindowTransition transition) {
  const BackActionGuard guard(*this);
  // An empty handOver means that the window is opened without a value.
  return TellOpened(handOver ? Stack().Push(type, handOver, isPopup, std::move(transition))
                             : Stack().Push(type, isPopup, std::move(transition)));
}

IWindowController* WindowsManager::Back(WindowTransition transition) {
  const BackActionGuard guard(*this);
  // GetTop is also null when there is no stack, so _stack can be used after it.
  return GetTop() ? TellOpened(_stack->Pop(std::move(transition), true)) : nullptr;
}

IWindowController* WindowsManager::Back(int count, WindowTransition transition) {
  const BackActionGuard guard(*this);
  return GetTop() ? TellOpened(_stack->Pop(count, std::move(transition))) : nullptr;
}

IWindowController* WindowsManager::GoBackTo(const WindowType& type, WindowTransition transition) {
  const BackActionGuard guard(*this);
  return TellOpened(Stack().BackToSelectedWindow(type, std::move(transition)));
}

bool WindowsManager::Close(const WindowType& type, bool withOpenPrevious) {
  const BackActionGuard guard(*this);
  return _stack && _stack->Close(type, withOpenPrevious);
}

bool WindowsManager::CloseTopmost(bool withOpenPrevious) {
  const BackActionGuard guard(*this);
  return _stack && _stack->Pop({}, withOpenPrevious);
}

void WindowsManager::CloseAll() {
  const BackActionGuard guard(*this);
  if (_stack) _stack->CloseAll();
}

void WindowsManager::OnBackClick() {
  // Called through a copy: the action usually leads to Back, whose guard moves OnEscape away while
  // the action is still running.
  if (const Action onEscape = OnEscape) onEscape();
  else Back();
}

// Orientation -----------------------------------------------------------------------------------

LumoScreenOrientation WindowsManager::GetOrientation() {
  return core::ScreenUtils::IsLandscape() ? LumoScreenOrientation::Landscape
                                          : LumoScreenOrientation::Portrait;
}

void WindowsManager::UpdateOrientation() {
  const LumoScreenOrientation orientation = GetOrientation();
  // A new size without a turn ends here; only a change between portrait and landscape goes on.
  if (orientation == _orientation) return;
  _orientation = orientation;
  if (auto* scaler = Owner().Get<ICanvasScaler>()) scaler->ApplyDefaultReferenceResolution();
  // Laid out before the event is raised, so that its handlers find the sizes of the new
  // orientation.
  engine::Layout::RebuildNow(Owner());
  OrientationChanged.Raise(orientation);
}

// Controllers and views -------------------------------------------------------------------------

IWindowController* WindowsManager::GetController(const WindowType& type) {
  // An entry whose window has been destroyed is passed over, and a new controller is made for that
  // type.
  for (const CachedController& cached : _windowControllers)
    if (cached.Type == type.Id && cached.Window) return cached.Window.Get();

  CachedController made{type.Id, {}, {}};
  AbstractWindowView* view = nullptr;
  if (type.IsViewController) {
    // A view controller is its own view, so view stays null and its node is found through GetView.
    made.Window = &MakeViewController(type.Id);
  } else if (type.Make) {
    made.Owned = type.Make();
    made.Window = made.Owned.get();
    const std::type_info& viewType = made.Owned->ViewType();
    view = FindView(viewType, _orientation);
    // GetWindow is asked only when no view is at hand, and throws if no catalogue has a template
    // for this orientation.
    if (!view) view = &MakeView(viewType, GetWindow(viewType));
  } else {
    engine::LogError(std::string(Tag) + "IWindowController: " + engine::ShortName(type.Id) +
                     " hasn't public parameterless constructor");
    return nullptr;
  }
  engine::Node& node = view ? view->Owner() : *made.Window->GetView();
  // Comes before the controller is cached, so that one whose Init throws is never handed out
  // later. Its node is destroyed, and a view listed there then has an empty reference, which
  // FindView skips.
  OrDestroy(node, [&] { made.Window->Init(*this, view, _localizationProvider); });
  _windowControllers.push_back(made);
  return made.Window.Get();
}

IWindowController& WindowsManager::MakeViewController(const std::type_info& type) {
  for (const auto& catalogue : _catalogues)
    if (const ViewData* data = catalogue->GetViewController(type, IsTablet())) {
      auto* window = Instantiate(*data, type).Get<IWindowViewController>();
      // Noted so that RemoveSceneSettings knows which windows end with this catalogue.
      _viewTypesPerSettings[catalogue.get()].insert(window->ViewType());
      return *window;
    }
  Fail("no catalogue has a template of " + engine::ShortName(type));
}

const ViewData& WindowsManager::GetWindow(const std::type_info& viewType) {
  for (const auto& catalogue : _catalogues)
    if (const ViewData* data = catalogue->GetView(viewType, IsTablet(), _orientation)) {
      _viewTypesPerSettings[catalogue.get()].insert(viewType);
      return *data;
    }
  Fail("no catalogue has a template of " + engine::ShortName(viewType) + " for " +
       engine::EnumName(_orientation));
}

AbstractWindowView& WindowsManager::GetView(const std::type_info& viewType) {
  const ViewData& data = GetWindow(viewType);
  AbstractWindowView* view = FindView(viewType, data.Orientation);
  return view ? *view : MakeView(viewType, data);
}

AbstractWindowView* WindowsManager::FindView(const std::type_info& viewType,
                                             LumoScreenOrientation orientation) {
  for (const WindowViewInstance& view : _windowViews)
    if (view.Type == viewType && view.Instance && engine::HasFlag(view.Orientation, orientation))
      return view.Instance.Get();
  return nullptr;
}

AbstractWindowView& WindowsManager::MakeView(const std::type_info& viewType, const ViewData& data) {
  AbstractWindowView& view = *Instantiate(data, viewType).Get<AbstractWindowView>();
  view.SetOrientation(data.Orientation);
  // As with controllers, a view is listed only after its Init has succeeded.
  OrDestroy(view.Owner(), [&] { view.Init(); });
  _windowViews.push_back({viewType, &view, _orientation});
  return view;
}

engine::Node& WindowsManager::Instantiate(const ViewData& data, const std::type_info& type) {
  const engine::Template* screen = data.View();
  // Checked before anything is made. The callers rely on it, as they use the component they get
  // from the node without looking for null.
  if (!screen || !screen->HasRootComponent(type))
    Fail("'" + data.ToText() + "' has no " + engine::ShortName(type) + " on its root");
  engine::Node* node = screen->Instantiate(&Owner());
  if (!node) Fail("'" + data.ToText() + "' can't be made");
  return *node;
}

void WindowsManager::UnloadController(IWindowController* controller) {
  // Holds what may be the last owner of the controller until its Unload has returned.
  const auto owned = Forget(*controller);
  controller->Unload();
}

// Takes a controller out of all lists without unloading it, and hands its ownership to the caller.
// It has to run while the controller still knows its view, since the view's entry is found by
// comparing nodes. Null comes back for a controller that isn't listed, and for one that is owned
// by its node.
std::shared_ptr<IWindowController> WindowsManager::Forget(IWindowController& controller) {
  const auto found = std::ranges::find_if(_windowControllers, [&](const CachedController& cached) {
    return cached.Window.Get() == &controller;
  });
  if (found == _windowControllers.end()) return nullptr;
  const std::shared_ptr<IWindowController> owned = found->Owned;
  _windowControllers.erase(found);
  std::erase_if(_windowViews, [&](const WindowViewInstance& view) {
    return !view.Instance || &view.Instance->Owner() == controller.GetView();
  });
  for (auto& [catalogue, viewTypes] : _viewTypesPerSettings) viewTypes.erase(controller.ViewType());
  return owned;
}

// Catalogues ------------------------------------------------------------------------------------

void WindowsManager::AddUiSceneSettings(std::shared_ptr<UiSceneSettingsBase> settings) {
  // The same catalogue is not added twice. A new one goes to the end, so it supplies only what the
  // earlier ones lack.
  if (std::ranges::find(_catalogues, settings) == _catalogues.end())
    _catalogues.push_back(std::move(settings));
}

void WindowsManager::RemoveSceneSettings(const UiSceneSettingsBase& settings) {
  const auto found = std::ranges::find(_catalogues, &settings,
                                       &std::shared_ptr<UiSceneSettingsBase>::get);
  if (found == _catalogues.end()) return;
  // Keeps the catalogue alive to the end, as the parameter refers to it and it may have no other
  // owner.
  const std::shared_ptr<UiSceneSettingsBase> removed = *found;
  _catalogues.erase(found);
  // Moved out before the loop below, because Forget erases view types from the map, and the full
  // set is needed again for the views at the end.
  const std::set<std::type_index> viewTypes = std::exchange(_viewTypesPerSettings[&settings], {});
  _viewTypesPerSettings.erase(&settings);

  const BackActionGuard guard(*this);
  // A copy, as Forget erases from the list during the loop. It also owns the controllers, so that
  // each outlives its own Unload.
  const std::vector<CachedController> controllers = _windowControllers;
  for (const CachedController& cached : controllers) {
    IWindowController* window = cached.Window.Get();
    if (!window || !viewTypes.contains(window->ViewType())) continue;
    Forget(*window);
    // The stack drops the window before it is unloaded, so that it doesn't go on working with one
    // that has ended.
    if (_stack) _stack->Unload(window);
    window->Unload();
  }
  // Views that went with no controller above, such as those for the other orientation, are still
  // listed and end here.
  std::erase_if(_windowViews, [&](const WindowViewInstance& view) {
    if (!viewTypes.contains(view.Type)) return false;
    if (view.Instance) view.Instance->Unload();
    return true;
  });
}

bool WindowsManager::Replace(UiSceneSettingsBase::Kind kind, const std::type_info& type,
                             const ViewData& data, bool isTablet) {
  bool isAnyReplaced = false;
  for (const auto& catalogue : _catalogues)
    isAnyReplaced |= catalogue->Replace(kind, type, data, isTablet);
  return isAnyReplaced;
}

}  // namespace ui
