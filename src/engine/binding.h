#pragma once

#include <array>
#include <charconv>
#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/component.h"
#include "engine/object.h"
#include "engine/sound.h"
#include "engine/sprite.h"
#include "engine/values.h"

// How a component names what a layout must give it:
//
//   class CommonModal : public BaseModal {
//     ...
//     Ref<Label> heading;
//     Ref<Button> redBtn;
//     float speed = 60;
//    public:
//     static constexpr auto scene = Scene(
//         Extends<BaseModal>, Needs<&CommonModal::heading>, Optional<&CommonModal::redBtn>,
//         Setting<&CommonModal::speed>, Tap<&CommonModal::OnGreen>);
//   };
//
// In a layout an id fills the Needs or Optional field of that name in the nearest component above
// it; a Setting is an attribute of the component's element; a Tap is an operation that buttons,
// clip events and other widgets call by name, with at most one argument: tap="OnTab(2)". Settings
// can be numbers, texts, colours, pictures (Sprite), sounds (Sound), and vectors of these, which
// layouts separate by "|". A Calls is such a widget's own attribute: its std::function<void()>
// becomes a call of the named operation. A field can be a Ref to an object or component, a vector
// of such Refs (every element with that id is added) or a Template.
namespace engine {

struct LayoutOperation;

struct SceneEntry {
  enum Kind { kNeeds, kOptional, kSetting, kOperation, kCalls, kBase };
  Kind kind = kNeeds;
  std::string_view name = {};
  // Needs and Optional: the field is a list.
  bool many = false;
  // Needs and Optional: fills the field from the object; false when the object has no such thing.
  bool (*fill)(Component&, Object&) = nullptr;
  // Needs and Optional of type Template.
  bool (*fillTemplate)(Component&, const Template&) = nullptr;
  bool (*isFilled)(const Component&) = nullptr;
  // Setting: reads the attribute; false when the text does not fit the type.
  bool (*set)(Component&, std::string_view) = nullptr;
  // Setting: a picture or sound that it names does not exist.
  bool (*lacks)(const Component&) = nullptr;
  // Operation: false when the argument does not fit.
  bool (*call)(Component&, std::string_view) = nullptr;
  // Checks an argument without calling.
  bool (*accepts)(std::string_view) = nullptr;
  // Calls: puts the call of an operation into the field.
  void (*connect)(Component&, std::shared_ptr<const LayoutOperation>) = nullptr;
  const SceneEntry* base = nullptr;
  size_t baseCount = 0;
};

// Calls the operation on the nearest component above the widget that has it.
std::function<void()> CallerOf(Component& widget, std::shared_ptr<const LayoutOperation> operation);

namespace binding_detail {

template <auto Member>
consteval std::string_view MemberName() {
  std::string_view text = __PRETTY_FUNCTION__;
  size_t end = text.find_first_of("];", text.find("Member = "));
  size_t start = text.rfind("::", end) + 2;
  return text.substr(start, end - start);
}

template <class T>
struct MemberOf;
template <class C, class F>
struct MemberOf<F C::*> {
  using Class = C;
  using Field = F;
};

template <class T>
struct RefTo : std::false_type {};
template <class T>
struct RefTo<Ref<T>> : std::true_type {
  using Type = T;
};
template <class T>
struct ListOf : std::false_type {};
template <class T>
struct ListOf<std::vector<Ref<T>>> : std::true_type {
  using Type = T;
};

template <class T>
T* Pick(Object& object) {
  if constexpr (std::is_same_v<T, Object>) {
    return &object;
  } else {
    return object.Get<T>();
  }
}

template <auto Member>
bool Fill(Component& component, Object& object) {
  using Field = typename MemberOf<decltype(Member)>::Field;
  auto& field = static_cast<typename MemberOf<decltype(Member)>::Class&>(component).*Member;
  if constexpr (RefTo<Field>::value) {
    auto* found = Pick<typename RefTo<Field>::Type>(object);
    if (found) field = found;
    return found != nullptr;
  } else {
    auto* found = Pick<typename ListOf<Field>::Type>(object);
    if (found) field.push_back(found);
    return found != nullptr;
  }
}

template <auto Member>
bool FillTemplate(Component& component, const Template& value) {
  static_cast<typename MemberOf<decltype(Member)>::Class&>(component).*Member = value;
  return true;
}

template <auto Member>
bool IsFilled(const Component& component) {
  using Field = typename MemberOf<decltype(Member)>::Field;
  const auto& field =
      static_cast<const typename MemberOf<decltype(Member)>::Class&>(component).*Member;
  if constexpr (ListOf<Field>::value) {
    return !field.empty();
  } else {
    return static_cast<bool>(field);
  }
}

template <auto Member>
bool Set(Component& component, std::string_view text) {
  return ReadValue(text,
                   static_cast<typename MemberOf<decltype(Member)>::Class&>(component).*Member);
}

// Other values are never missing.
template <class T>
bool IsMissing(const T&) {
  return false;
}
inline bool IsMissing(const Sprite& sprite) { return !sprite; }
inline bool IsMissing(const Sound& sound) { return !sound; }
template <class T>
bool IsMissing(const std::vector<T>& list) {
  for (const T& element : list) {
    if (IsMissing(element)) return true;
  }
  return false;
}

template <auto Member>
bool Lacks(const Component& component) {
  return IsMissing(static_cast<const typename MemberOf<decltype(Member)>::Class&>(component).*
                   Member);
}

template <class T>
struct OperationOf;
template <class C, class R>
struct OperationOf<R (C::*)()> {
  using Class = C;
  using Argument = void;
};
template <class C, class R, class A>
struct OperationOf<R (C::*)(A)> {
  using Class = C;
  using Argument = std::remove_cvref_t<A>;
};

template <auto Operation>
bool Accepts(std::string_view text) {
  using Argument = typename OperationOf<decltype(Operation)>::Argument;
  if constexpr (std::is_void_v<Argument>) {
    return text.empty();
  } else {
    Argument argument{};
    return ReadValue(text, argument);
  }
}

template <auto Operation>
bool CallOperation(Component& component, std::string_view text) {
  using Traits = OperationOf<decltype(Operation)>;
  auto& self = static_cast<typename Traits::Class&>(component);
  if constexpr (std::is_void_v<typename Traits::Argument>) {
    if (!text.empty()) return false;
    (self.*Operation)();
  } else {
    typename Traits::Argument argument{};
    if (!ReadValue(text, argument)) return false;
    (self.*Operation)(argument);
  }
  return true;
}

template <auto Member>
void Connect(Component& component, std::shared_ptr<const LayoutOperation> operation) {
  static_cast<typename MemberOf<decltype(Member)>::Class&>(component).*Member =
      CallerOf(component, std::move(operation));
}

template <auto Member>
constexpr SceneEntry Reference(SceneEntry::Kind kind) {
  using Field = typename MemberOf<decltype(Member)>::Field;
  SceneEntry entry{.kind = kind, .name = MemberName<Member>(), .many = ListOf<Field>::value};
  if constexpr (std::is_same_v<Field, Template>) {
    entry.fillTemplate = &FillTemplate<Member>;
  } else {
    entry.fill = &Fill<Member>;
  }
  entry.isFilled = &IsFilled<Member>;
  return entry;
}

}  // namespace binding_detail

template <auto Member>
inline constexpr SceneEntry Needs = binding_detail::Reference<Member>(SceneEntry::kNeeds);
template <auto Member>
inline constexpr SceneEntry Optional = binding_detail::Reference<Member>(SceneEntry::kOptional);
template <auto Member>
inline constexpr SceneEntry Setting = {.kind = SceneEntry::kSetting,
                                       .name = binding_detail::MemberName<Member>(),
                                       .set = &binding_detail::Set<Member>,
                                       .lacks = &binding_detail::Lacks<Member>};
template <auto Operation>
inline constexpr SceneEntry Tap = {.kind = SceneEntry::kOperation,
                                   .name = binding_detail::MemberName<Operation>(),
                                   .call = &binding_detail::CallOperation<Operation>,
                                   .accepts = &binding_detail::Accepts<Operation>};
template <auto Member>
inline constexpr SceneEntry Calls = {.kind = SceneEntry::kCalls,
                                     .name = binding_detail::MemberName<Member>(),
                                     .connect = &binding_detail::Connect<Member>};
template <class Base>
inline constexpr SceneEntry Extends = {
    .kind = SceneEntry::kBase, .base = Base::scene.data(), .baseCount = Base::scene.size()};

template <class... Entries>
constexpr std::array<SceneEntry, sizeof...(Entries)> Scene(const Entries&... entries) {
  return {entries...};
}

}  // namespace engine
