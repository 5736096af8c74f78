#pragma once
#include "engine/ui/graphics/image.h"
#include "ui/themes/library/themed_component.h"

namespace ui::themes {

// One thing that has a value of the theme. Apply brings it there, and does nothing where the thing
// is missing or no theme knows the key.

struct ThemedColorData {
  engine::OptionalRef<engine::Graphic> graphic;
  bool useAlpha = true;  // false leaves the graphic as opaque as it is
  std::string key;
  void Apply() const;
  using Described = engine::Fields<&ThemedColorData::graphic, &ThemedColorData::useAlpha,
                                   &ThemedColorData::key>;
};

struct ThemedSpriteData {
  engine::OptionalRef<engine::Image> image;
  bool isSetNativeSize = false;  // makes the node as large as the picture
  std::string key;
  void Apply() const;
  using Described = engine::Fields<&ThemedSpriteData::image, &ThemedSpriteData::isSetNativeSize,
                                   &ThemedSpriteData::key>;
};

// Shown or hidden.
struct ThemedStateData {
  engine::OptionalRef<engine::Node> object;
  std::string key;
  void Apply() const;
  using Described = engine::Fields<&ThemedStateData::object, &ThemedStateData::key>;
};

// Switched on or off.
struct ThemedComponentStateData {
  engine::OptionalRef<engine::Component> component;
  std::string key;
  void Apply() const;
  using Described =
      engine::Fields<&ThemedComponentStateData::component, &ThemedComponentStateData::key>;
};

// Several of a kind:
//
//   <ThemedColorList>
//     <elements><item graphic="_title" key="event_title"/></elements>
//   </ThemedColorList>
template <class T>
class ThemedListBase : public ThemedComponent {
 public:
  const std::vector<T>& Elements() const { return _elements; }
  // One added to something hidden waits for the next theme.
  void Add(T element) {
    _elements.push_back(std::move(element));
    if (Owner().IsActive()) _elements.back().Apply();
  }

 protected:
  void OnApply() override {
    for (const T& element : _elements) element.Apply();
  }

 private:
  std::vector<T> _elements;

 public:
  using Described = engine::Fields<engine::Named<&ThemedListBase::_elements, "elements">>;
};

struct ThemedColorList : ThemedListBase<ThemedColorData> {
  using Described = engine::Extends<ThemedListBase<ThemedColorData>>;
};
inline const bool ThemedColorListKnown = engine::Know<ThemedColorList>();

struct ThemedSpriteList : ThemedListBase<ThemedSpriteData> {
  using Described = engine::Extends<ThemedListBase<ThemedSpriteData>>;
};
inline const bool ThemedSpriteListKnown = engine::Know<ThemedSpriteList>();

struct ThemedStateList : ThemedListBase<ThemedStateData> {
  using Described = engine::Extends<ThemedListBase<ThemedStateData>>;
};
inline const bool ThemedStateListKnown = engine::Know<ThemedStateList>();

struct ThemedComponentStateList : ThemedListBase<ThemedComponentStateData> {
  using Described = engine::Extends<ThemedListBase<ThemedComponentStateData>>;
};
inline const bool ComponentStateListKnown = engine::Know<ThemedComponentStateList>();

// The colour of one graphic: its own node's, or the first one below it, where none is named.
class ThemedColorCommon : public ThemedComponent {
 protected:
  void OnInitialize() override;
  void OnApply() override;

 private:
  engine::OptionalRef<engine::Graphic> _graphic;
  std::string _key;
  bool _useAlpha = true;

 public:
  using Described = engine::Fields<&ThemedColorCommon::_graphic, &ThemedColorCommon::_key,
                                   &ThemedColorCommon::_useAlpha>;
};
inline const bool ThemedColorCommonKnown = engine::Know<ThemedColorCommon>();

// The same for the picture of an image.
class ThemedSpriteCommon : public ThemedComponent {
 protected:
  void OnInitialize() override;
  void OnApply() override;

 private:
  engine::OptionalRef<engine::Image> _image;
  std::string _key;

 public:
  using Described = engine::Fields<&ThemedSpriteCommon::_image, &ThemedSpriteCommon::_key>;
};
inline const bool ThemedSpriteCommonKnown = engine::Know<ThemedSpriteCommon>();

// Any colours that the components of a node have among their fields, by the fields' names.
class ThemedColorPropertyList : public ThemedComponent {
 public:
  struct ThemedColorProperty {
    std::string key, name;
    using Described = engine::Fields<&ThemedColorProperty::key, &ThemedColorProperty::name>;
  };

 protected:
  void OnApply() override;

 private:
  engine::OptionalRef<engine::Node> _target;  // its own node where none is named
  std::vector<ThemedColorProperty> _properties;

 public:
  using Described = engine::Fields<&ThemedColorPropertyList::_target,
                                   &ThemedColorPropertyList::_properties>;
};
inline const bool ColorPropertyListKnown = engine::Know<ThemedColorPropertyList>();

}  // namespace ui::themes
