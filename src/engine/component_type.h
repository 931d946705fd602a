#pragma once

#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/component.h"

namespace engine {

struct SceneEntry;

// What the engine knows of a component class.
struct ComponentType {
  std::string_view name;
  std::unique_ptr<Component> (*create)() = nullptr;
  const SceneEntry* entries = nullptr;
  size_t entryCount = 0;
  // The steps that the class overrides; the frame visits no others.
  bool updates = false;
  bool fixedUpdates = false;
  bool lateUpdates = false;
  bool layouts = false;

  // The entry of that name, in the class's own table or in those it extends.
  const SceneEntry* Find(std::string_view entry) const;
  // All entries, the base's first.
  std::vector<const SceneEntry*> All() const;
};

namespace type_detail {

template <class T>
consteval std::string_view ClassName() {
  std::string_view text = __PRETTY_FUNCTION__;
  size_t end = text.find_first_of("];", text.find("T = "));
  std::string_view name = text.substr(text.find("T = ") + 4);
  name = name.substr(0, end - (text.find("T = ") + 4));
  size_t colon = name.find('<') == name.npos ? name.rfind("::") : name.rfind("::", name.find('<'));
  return colon == name.npos ? name : name.substr(colon + 2);
}

// A step that T cannot show us is one that it overrides out of sight.
#define ENGINE_OVERRIDES(step) \
  (!requires { requires std::is_same_v<decltype(&T::step), decltype(&Component::step)>; })
template <class T>
constexpr ComponentType Describe() {
  ComponentType type{.name = ClassName<T>(),
                     .create = [] { return std::unique_ptr<Component>(std::make_unique<T>()); },
                     .updates = ENGINE_OVERRIDES(OnUpdate),
                     .fixedUpdates = ENGINE_OVERRIDES(OnFixedUpdate),
                     .lateUpdates = ENGINE_OVERRIDES(OnLateUpdate),
                     .layouts = ENGINE_OVERRIDES(OnLayout)};
  if constexpr (requires { T::scene.data(); }) {
    type.entries = T::scene.data();
    type.entryCount = T::scene.size();
  }
  return type;
}
#undef ENGINE_OVERRIDES

}  // namespace type_detail

template <class T>
const ComponentType& TypeOf() {
  static const ComponentType type = type_detail::Describe<T>();
  return type;
}

// The class that layouts call by this name, or nothing.
const ComponentType* FindComponentType(std::string_view name);
void RegisterComponentType(const ComponentType& type);

// Makes classes known to layouts. Put one in the .cpp of the components:
//   const engine::Components<CommonModal, LoaderModal> components;
template <class... T>
struct Components {
  Components() { (RegisterComponentType(TypeOf<T>()), ...); }
};

}  // namespace engine
