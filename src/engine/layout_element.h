#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component_type.h"
#include "engine/geometry.h"
#include "engine/template.h"

namespace engine {

struct SceneEntry;

// An operation that a widget calls on the nearest component above that has it.
struct LayoutOperation {
  std::string name;
  std::string argument;
  bool takesValue = false;  // what the widget tells replaces the argument
  void Call(Component& widget, std::string_view value) const;
};

// One object of a layout, checked and ready to be made.
struct LayoutElement {
  struct Attribute {
    bool (*set)(Component&, std::string_view) = nullptr;
    std::string text;
  };
  struct Operation {
    void (*connect)(Component&, std::shared_ptr<const LayoutOperation>) = nullptr;
    std::shared_ptr<const LayoutOperation> operation;
  };
  struct Part {
    const ComponentType* type = nullptr;
    std::vector<Attribute> attributes;
    std::vector<Operation> operations;
  };
  // The object, or a template, fills a field of a component that is `levels` above.
  struct Bond {
    int levels = 0;
    size_t part = 0;
    const SceneEntry* entry = nullptr;
    Template value;
  };
  struct Place {
    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vec2 anchored, sizeDelta, scale{1, 1};
    float rotation = 0;
  };

  std::string name;
  std::string tag;
  bool active = true;
  Place place;
  std::vector<Part> parts;
  std::vector<Bond> bonds;
  std::vector<std::shared_ptr<const LayoutElement>> children;
};

}  // namespace engine
