#pragma once
#include "engine/scene/template_component.h"

namespace ui {

// Turns its node around in languages that are written from right to left, whatever scale it has at
// that moment: for nodes whose scale is animated. A hidden node is turned when it is shown.
class TransformArabicFixer : public engine::Component {
 public:
  void OnCreate() override;
  void OnEnable() override;

  // Turns it once more, now.
  void UpdateTransform();

 protected:
  // Another way to turn it; an override calls this one first.
  virtual void OnUpdateTransform();

 private:
  void OnLanguageChange();

  bool _isDirty = false;
  bool _alreadyReverted = false;
};
inline const bool TransformArabicFixerKnown = engine::Know<TransformArabicFixer>();

}  // namespace ui
