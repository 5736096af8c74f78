#pragma once
// All that a screen needs. A window is a template, a small class and a line in a catalogue. Most
// are one class, a component on the root of the template:
//
//   class PauseWindow : public ui::AbstractWindowViewController {
//     engine::Ref<engine::Button> _resumeButton;  // the one on the node "_resumeButton"
//
//     std::string ScreenId() const override { return "pause"; }
//     void OnSubscribe() override { BackBy(_resumeButton); }  // on top now, it takes input
//
//    public:
//     using Described = engine::Extends<AbstractWindowViewController, &PauseWindow::_resumeButton>;
//   };
//   inline const bool PauseWindowKnown = engine::Know<PauseWindow>();
//
// assets/menus/pause.xml:
//
//   <node fill="">
//     <PauseWindow isStatusBar="true"/>
//     <use template="controls/primary_button" id="_resumeButton"/>
//   </node>
//
// assets/windows/menus.json, for "phone", among "ViewControllers":  "PauseWindow menus/pause"
//
// Then any other window opens it with _manager->Open<PauseWindow>(). What it has to know comes as a
// value: it is a ui::IOpen<PauseSettings> too, and opens with
// _manager->Open<PauseWindow>({.Time = 90}).
//
// Where portrait and landscape have templates of their own, or the logic deserves an object of its
// own, a window is two classes: a view with the fields, listed among "Windows", and its controller.
//
//   class WinWindowView : public ui::AbstractWindowView { ... };
//   class WinWindowController : public ui::AbstractWindowController<WinWindowView> {
//     std::string ScreenId() const override { return "win"; }
//     void OnSubscribe() override {
//       _view->_nextButton->Clicked.Add(WhileSubscribed(), [this] { Next(); });
//     }
//     ...
//   };

#include "ui/windows/abstract_window_controller.h"
#include "ui/windows/abstract_window_view_controller.h"
