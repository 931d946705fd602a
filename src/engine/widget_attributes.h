#pragma once

#include <memory>
#include <string_view>

#include "engine/component.h"

namespace engine {

struct LayoutOperation;

// What layouts can set on the engine's own widgets, and on classes derived from them.
struct WidgetAttribute {
  std::string_view name;
  bool (*fits)(const Component&) = nullptr;
  // False when the text does not fit.
  bool (*set)(Component&, std::string_view) = nullptr;
};
const WidgetAttribute* FindWidgetAttribute(const Component& widget, std::string_view name);

// What a widget can call: tap, change, done.
struct WidgetOperation {
  std::string_view name;
  bool (*fits)(const Component&) = nullptr;
  void (*connect)(Component&, std::shared_ptr<const LayoutOperation>) = nullptr;
  // What the widget tells looks like this; empty when it tells nothing.
  std::string_view sampleValue;
};
const WidgetOperation* FindWidgetOperation(const Component& widget, std::string_view name);

// Makes the engine's own component classes known to layouts.
void RegisterWidgets();

}  // namespace engine
