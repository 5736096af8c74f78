/*
 * Keeps a row of dots in which the first one made is active, and moves that dot among its siblings
 * to show the page.
 */
#include "liveops/screens/lumo_paginator.h"

#include "engine/scene/node.h"
#include "engine/scene/template.h"

namespace liveops {

void LumoPaginator::Initialize(int dotCount, int hash) {
  // An unset hash equals no number, so the first call goes on to build.
  if (std::exchange(_hash, hash) == hash) return;
  for (const auto& dot : _dots) dot->Owner().Destroy();
  _dots.clear();
  for (int i = 0; dotCount > 1 && i < dotCount; ++i)
    _dots.emplace_back(&dotTemplate.Make<engine::Graphic>(&Owner()));
  Paint();
}

void LumoPaginator::SetActiveDot(int index) {
  // Index 2 of four dots gives "..*."; _dots keeps its order, so Paint still finds the active one
  // in front.
  if (!_dots.empty()) _dots.front()->Owner().SetSiblingIndex(index);
}

void LumoPaginator::SetActiveColor(const engine::Color& color) {
  _activeColor = color;
  Paint();
}
void LumoPaginator::SetInactiveColor(const engine::Color& color) {
  _inactiveColor = color;
  Paint();
}

void LumoPaginator::Paint() {
  for (const auto& dot : _dots)
    dot->SetColor(&dot == &_dots.front() ? _activeColor : _inactiveColor);
}

}  // namespace liveops
