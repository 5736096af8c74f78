/*
 * Makes the cards of a scrolling list from named templates and works their arrival into a sequence
 * that the caller owns. Cards start hidden; ShowWidgets plans when each appears, and their OnShow
 * and OnHide lead back to ScrollIfNeeded, so scrolling follows what is there.
 */
#include "ui/kit/widget_list.h"

#include "engine/scene/template.h"
#include "engine/scene/world.h"

namespace ui {

void WidgetList::SetWidgets(const std::optional<std::vector<std::string>>& templates) {
  for (const auto& widget : _widgets)
    if (widget) widget->Owner().Destroy();
  _widgets.clear();
  // An empty list keeps the parent active without cards, while no list at all switches it off.
  _widgetsParent->SetActive(templates.has_value());
  for (const std::string& name : templates.value_or(std::vector<std::string>())) {
    const engine::Template* card = engine::Template::Named(name);
    auto* widget =
        card ? card->Instantiate<AbstractWidgetController>(_widgetsParent.Get()) : nullptr;
    // Names that give no widget are left out, so Widgets() can be shorter than the list.
    if (!widget) continue;
    widget->Init();
    // Hidden before the handlers are added, so this does not set off a layout for each card.
    widget->Hide();
    // One that comes or goes later changes how much there is to scroll.
    widget->OnShow.Add<&WidgetList::ScrollIfNeeded>(this);
    widget->OnHide.Add<&WidgetList::ScrollIfNeeded>(this);
    _widgets.push_back(widget);
  }
}

void WidgetList::Fit() {
  ScrollIfNeeded();
  StopMovement();
  SetContentPosition({});
}

void WidgetList::ScrollIfNeeded() {
  // The sizes compared next are only current after a layout.
  engine::World::Get().LayOutNow();
  SetDirections(false, Content().Size().Y > Viewport().Size().Y);
}

void WidgetList::ShowWidgets(engine::Sequence& arrival, float start) {
  constexpr float Delay = 0.15f, FadeSeconds = 0.3f;
  constexpr float Drop = 12;  // canvas units that a widget comes down
  for (const auto& widget : _widgets) {
    // The first card waits too: from 1.0 they start at 1.15, 1.30 and 1.45, each halfway through
    // the fade before it.
    start += Delay;
    widget->Group().SetAlpha(0);
    engine::Node& card = widget->ContentParent();
    // Holds its own Ref, since the card may be destroyed before its turn comes.
    arrival.CallAt(start, [widget] {
      if (widget) widget->Show();
    });
    arrival.Insert(start, FadeTo(widget->Group(), 1, FadeSeconds));
    // Read now and not when the card starts, so the cards need their final places before this
    // call.
    const float y = card.Position().Y;
    arrival.Insert(start, MoveYTo(card, y, FadeSeconds).From(y + Drop));
  }
}

}  // namespace ui
