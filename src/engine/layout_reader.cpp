/*
 * Builds a tree of elements from a layout's XML, with a trial object beside each element on which
 * settings, ids and operations are tried before they are recorded. ReadElement is the centre: it
 * gathers parts and attributes, applies them, chooses the place and goes down through
 * ReadChildren, which comes back to it directly or by way of ReadInclude, ReadTemplate and
 * ReadFile. A Scope holds what is known of one element and links to the scope around it, the path
 * by which ids and operations find their component.
 */
#include "engine/layout_reader.h"

#include <algorithm>
#include <filesystem>

#include "engine/animator.h"
#include "engine/animator_data.h"
#include "engine/binding.h"
#include "engine/button.h"
#include "engine/graphic.h"
#include "engine/image.h"
#include "engine/label.h"
#include "engine/layout_groups.h"
#include "engine/look.h"
#include "engine/resources.h"
#include "engine/scroll_view.h"
#include "engine/widget_attributes.h"
#include "engine/world.h"

namespace engine {
namespace {

// The height of a line for its letters' size.
constexpr float kLineHeight = 1.4f;
// Layouts come from the network too.
constexpr int kMostElements = 20000;
constexpr int kDeepest = 100;

// Attributes that bring their component along where no other takes them.
struct Implied {
  std::string_view attribute;
  const ComponentType& (*type)();
};
constexpr Implied kImplied[] = {{"sprite", &TypeOf<Image>},
                                {"color", &TypeOf<Image>},
                                {"tap", &TypeOf<Button>},
                                {"alpha", &TypeOf<Group>}};

std::string Quote(std::string_view text) { return "\"" + std::string(text) + "\""; }

// What stands in braces, or nothing: "{text}" gives "text".
std::string_view Placeholder(std::string_view value) {
  if (value.size() < 3 || value.front() != '{' || value.back() != '}') return {};
  return value.substr(1, value.size() - 2);
}

// if="icon" asks for the attribute icon, if="!icon" for none.
struct Condition {
  explicit Condition(pugi::xml_attribute attribute) : name(attribute.value()) {
    wanted = !name.starts_with('!');
    if (!wanted) name.remove_prefix(1);
  }
  std::string_view name;
  bool wanted;
};

// Takes the nodes below this one, not its own attributes. An `if` counts as a use too, even where
// no value repeats the name.
void CollectPlaceholders(pugi::xml_node node, std::set<std::string, std::less<>>& names) {
  for (pugi::xml_node child : node.children()) {
    for (pugi::xml_attribute attribute : child.attributes()) {
      std::string_view name = Placeholder(attribute.value());
      if (std::string_view(attribute.name()) == "if") name = Condition(attribute).name;
      if (!name.empty()) names.emplace(name);
    }
    CollectPlaceholders(child, names);
  }
}

}  // namespace

std::shared_ptr<const LayoutElement> LayoutReader::Read(const XmlSource& source) {
  RegisterWidgets();
  open_.push_back(source.File());
  auto element = ReadElement(source, source.Root(), TakeAttributes(source.Root(), nullptr), nullptr,
                             Scope::kFile);
  open_.pop_back();
  return element;
}

// The XML of a file is parsed once and kept in files_, but its elements are built anew for each
// use, because the attributes and the scope around them differ. Without an outer scope the result
// stands alone.
std::shared_ptr<const LayoutElement> LayoutReader::ReadFile(const XmlSource& user,
                                                            pugi::xml_node node,
                                                            std::string_view path,
                                                            Attributes attributes, Scope* outer) {
  std::string file = resources::FindFile("Prefabs/" + std::string(path));
  if (file.empty()) user.Fail(node, "no layout " + Quote(path));
  // open_ holds just the files around this one, so a file may be used many times side by side but
  // not within itself.
  if (std::ranges::find(open_, file) != open_.end()) user.Fail(node, file + " includes itself");
  open_.push_back(file);
  auto known = files_.find(file);
  if (known == files_.end()) known = files_.emplace(file, XmlSource::FromFile(file)).first;
  // std::map keeps this reference valid while files included further in are added to files_.
  const XmlSource& source = known->second;
  // What its user gives goes before its own.
  attributes.merge(TakeAttributes(source.Root(), nullptr));
  auto element = ReadElement(source, source.Root(), std::move(attributes), outer, Scope::kFile);
  open_.pop_back();
  return element;
}

// The order of the steps matters. Parts come first because the look depends on whether there is a
// Label, and attributes before the place because that needs the font size and the picture.
// Children read their parent's place and fill its fields, so they come after the one and before
// the check of the other.
std::shared_ptr<const LayoutElement> LayoutReader::ReadElement(const XmlSource& source,
                                                               pugi::xml_node node,
                                                               Attributes attributes, Scope* outer,
                                                               Scope::Start start,
                                                               const Attributes* placeholders) {
  if (++count_ > kMostElements) source.Fail(node, "too many elements");
  if (++depth_ > kDeepest) source.Fail(node, "nested too deeply");
  Scope scope(source, node, outer, start);
  scope.attributes = std::move(attributes);
  World& world = *World::Current();
  std::unique_ptr<Object> root = world.Make(node.name());
  scope.trial = root.get();
  // The parent object owns the trial object from here on. The root of the layout or of a Template
  // stays in `root` and is gone when this method returns; only the element remains.
  if (outer && start != Scope::kTemplate) world.Place(std::move(root), outer->trial);

  AddParts(scope);
  TakeLook(scope);
  AddImpliedParts(scope);
  ChooseName(scope);
  // What a style sets, the other attributes change.
  auto style = scope.attributes.find("style");
  if (style != scope.attributes.end()) ApplyAttribute(scope, "style", style->second);
  // Each name has one value by now, but different names can set the same thing, and within a pass
  // they go in sorted order. With width 50 from the look and size "80 20" from the layout, a
  // single pass would end with width 50; these passes end with 80.
  for (Given::From from : {Given::kLook, Given::kLayout, Given::kOutside}) {
    for (const auto& [name, given] : scope.attributes) {
      if (name != "style" && given.from == from) ApplyAttribute(scope, name, given);
    }
  }
  ChoosePlace(scope);
  scope.element->place = scope.place.Resolve();
  if (scope.look) ReadChildren(scope, theme::Source(), scope.look, &scope.attributes);
  ReadChildren(scope, source, node, placeholders);
  WantFilled(scope);
  if (wantResources_) CheckAnimations(scope);
  --depth_;
  return scope.element;
}

// The component that the element is named for comes first, then those of its add: children in
// their order. ChoosePlace looks for a picture in the first part only.
void LayoutReader::AddParts(Scope& scope) {
  std::string_view name = scope.node.name();
  if (name != "Box") {
    const ComponentType* type = FindComponentType(name);
    if (!type) scope.Fail("unknown element " + std::string(name));
    AddPart(scope, *type);
    if (name == "ScrollView" || name == "PageScroller") AddPart(scope, TypeOf<Mask>());
  }
  for (pugi::xml_node child : scope.node.children()) {
    std::string_view added = child.name();
    if (!added.starts_with("add:")) continue;
    const ComponentType* type = FindComponentType(added.substr(4));
    if (!type) scope.source.Fail(child, "unknown component " + std::string(added.substr(4)));
    AddPart(scope, *type);
    // The new part is asked first, then the calls of all parts so far. An operation named here
    // must be on a part added already or on an element above.
    for (pugi::xml_attribute attribute : child.attributes()) {
      if (!SetOnPart(scope, scope.element->parts.size() - 1, attribute.name(), attribute.value()) &&
          !Connect(scope, attribute.name(), Given{attribute.value()})) {
        scope.source.Fail(child, "unknown attribute " + std::string(attribute.name()));
      }
    }
  }
}

// Keeps both lists in step: parts[i] describes AllComponents()[i], and SetOnPart, Connect and Bind
// use one index for both.
Component& LayoutReader::AddPart(Scope& scope, const ComponentType& type) {
  scope.element->parts.push_back({.type = &type, .attributes = {}, .operations = {}});
  return scope.trial->Add(type);
}

// Finds the look by the style or, without one, by the element's name. A Label keeps its style as
// an attribute for ReadElement to apply, and then takes no look at all.
void LayoutReader::TakeLook(Scope& scope) {
  auto style = scope.attributes.find("style");
  if (style == scope.attributes.end()) {
    scope.look = theme::Look(scope.node.name());
  } else if (!scope.trial->Get<Label>()) {
    scope.look = theme::Look(style->second.value);
    if (!scope.look) scope.Fail("unknown style " + Quote(style->second.value));
    scope.attributes.erase(style);
  }
  // Follows `like` from look to look. try_emplace keeps what is there, so the layout's value beats
  // that of a look, and a nearer look beats a farther one.
  for (pugi::xml_node look = scope.look; look; look = theme::Look(look.attribute("like").value())) {
    for (pugi::xml_attribute attribute : look.attributes()) {
      std::string_view name = attribute.name();
      if (name == "name" || name == "like") continue;
      scope.attributes.try_emplace(attribute.name(), Given{attribute.value(), Given::kLook});
    }
    // The children of the nearest look that has some.
    if (!scope.look.first_child()) scope.look = look;
  }
  CollectPlaceholders(scope.look, scope.lookTakes);
}

void LayoutReader::AddImpliedParts(Scope& scope) {
  // Attributes from the look count as well, since TakeLook has run. Each row also sees the parts
  // that the rows before it added, and adds no second one for what they take.
  for (const Implied& implied : kImplied) {
    if (!scope.attributes.contains(implied.attribute)) continue;
    bool taken = std::ranges::any_of(scope.trial->AllComponents(), [&](const auto& component) {
      return component->Type().Find(implied.attribute) ||
             FindWidgetAttribute(*component, implied.attribute) ||
             FindWidgetOperation(*component, implied.attribute);
    });
    if (!taken) AddPart(scope, implied.type());
  }
  // Touches find graphics only.
  if (scope.trial->Get<Touchable>() && !scope.trial->Get<Graphic>()) {
    AddPart(scope, TypeOf<TouchArea>());
  }
}

// A given name wins, then the first word of the id, then the name of the XML node: the id "title
// header" gives title. ChoosePlace compares the name, so it must be known by then.
void LayoutReader::ChooseName(Scope& scope) {
  std::string_view name = scope.node.name();
  auto id = scope.attributes.find("id");
  if (id != scope.attributes.end()) name = id->second.value;
  auto given = scope.attributes.find("name");
  scope.element->name = given != scope.attributes.end()
                            ? given->second.value
                            : std::string(name.substr(0, name.find(' ')));
  scope.trial->name = scope.element->name;
}

// Offers the attribute to one taker after another until one knows it. A component's setting goes
// before a place attribute of the same name, while widget attributes and operations get only what
// the place leaves over.
void LayoutReader::ApplyAttribute(Scope& scope, std::string_view name, const Given& given) {
  LayoutElement& element = *scope.element;
  if (name == "id") {
    for (std::string_view id : Words(given.value))
      Bind(scope, id, given.from == Given::kOutside, {});
    return;
  }
  if (name == "active") {
    if (!ReadValue(given.value, element.active)) scope.Fail("active is true or false");
    return;
  }
  if (name == "name") return;

  for (size_t i = 0; i < element.parts.size(); ++i) {
    const SceneEntry* entry = element.parts[i].type->Find(name);
    if (entry && entry->kind == SceneEntry::kSetting) {
      SetOnPart(scope, i, name, given.value);
      return;
    }
  }
  if (name == "tag") return void(element.tag = given.value);
  switch (scope.place.Take(name, given.value)) {
    case LayoutPlace::kTaken:
      return;
    case LayoutPlace::kBadValue:
      scope.Fail("bad value " + std::string(name) + "=" + Quote(given.value));
    case LayoutPlace::kNotMine:
      break;
  }
  if (name == "fit") {
    bool both = given.value == "true";
    if (!both && given.value != "width" && given.value != "height") {
      scope.Fail("fit is true, width or height");
    }
    return Fit(scope, both || given.value == "width", both || given.value == "height");
  }
  for (size_t i = 0; i < element.parts.size(); ++i) {
    if (SetOnPart(scope, i, name, given.value)) return;
  }
  if (Connect(scope, name, given)) return;
  if (scope.lookTakes.contains(name)) return;
  scope.Fail("unknown attribute " + std::string(name));
}

// False means only that the part does not know the name; a value that it refuses is a failure. The
// setter runs on the trial component first, then the same setter and text are stored in the
// element.
bool LayoutReader::SetOnPart(Scope& scope, size_t part, std::string_view name,
                             const std::string& value) {
  Component& component = *scope.trial->AllComponents()[part];
  bool (*set)(Component&, std::string_view) = nullptr;
  const SceneEntry* entry = component.Type().Find(name);
  if (entry && entry->kind == SceneEntry::kSetting) {
    set = entry->set;
  } else if (const WidgetAttribute* attribute = FindWidgetAttribute(component, name)) {
    set = attribute->set;
  }
  if (!set) return false;
  if (!set(component, value)) scope.Fail("bad value " + std::string(name) + "=" + Quote(value));
  if (wantResources_ && !value.empty()) {
    bool isPicture = !entry && name == "sprite";
    if (isPicture ? !FindSprite("Sprites/" + value) : entry && entry->lacks(component)) {
      scope.Fail("no " + std::string(name) + " " + Quote(value));
    }
  }
  scope.element->parts[part].attributes.push_back({set, value});
  return true;
}

// The first component with a call or widget operation of this name takes the attribute. False
// means that none has one; after that, a missing operation or a refused argument is a failure.
bool LayoutReader::Connect(Scope& scope, std::string_view name, const Given& given) {
  const auto& components = scope.trial->AllComponents();
  for (size_t part = 0; part < components.size(); ++part) {
    const SceneEntry* own = components[part]->Type().Find(name);
    if (own && own->kind != SceneEntry::kCalls) own = nullptr;
    const WidgetOperation* widget = own ? nullptr : FindWidgetOperation(*components[part], name);
    if (!own && !widget) continue;
    LayoutOperation operation = ReadOperation(scope, given);
    const SceneEntry* entry = FindOperation(scope, operation.name, given.from == Given::kOutside);
    if (!entry) scope.Fail("no component above has an operation " + operation.name);
    // The widget's own value is passed on only where no argument is written and the operation
    // accepts the widget's sample. "OnTab(2)" brings the argument 2, so that is checked instead.
    operation.takesValue = widget && operation.argument.empty() && !widget->sampleValue.empty() &&
                           entry->accepts(widget->sampleValue);
    if (!operation.takesValue && !entry->accepts(operation.argument)) {
      scope.Fail(operation.name + " does not take " + Quote(operation.argument));
    }
    scope.element->parts[part].operations.push_back(
        {own ? own->connect : widget->connect,
         std::make_shared<LayoutOperation>(std::move(operation))});
    return true;
  }
  return false;
}

// "OnTab(2)" or "OnClose".
LayoutOperation LayoutReader::ReadOperation(Scope& scope, const Given& given) {
  size_t open = given.value.find('(');
  LayoutOperation operation{.name = given.value.substr(0, open), .argument = {}};
  if (open != std::string::npos) {
    if (given.value.back() != ')') scope.Fail("no closing bracket in " + Quote(given.value));
    // In "OnTab(2)" the bracket is at 5 and the size is 8, so 8 - 5 - 2 = 1 character from 6 on
    // gives "2". "OnTab()" gives length 0, the least that can come here after the check above.
    operation.argument = given.value.substr(open + 1, given.value.size() - open - 2);
  }
  return operation;
}

// A value from outside may have reached a child of a look through a placeholder, so this climbs to
// the root of the file and then one step more, to the element around the Include. From a child
// right below the root that makes 2 levels. Only ReadInclude marks values as outside, and it
// always passes an outer scope.
LayoutReader::Scope* LayoutReader::StartOf(Scope& scope, bool fromOutside, int& levels) {
  Scope* at = &scope;
  levels = 0;
  if (!fromOutside) return at;
  while (at->start != Scope::kFile) at = at->outer, ++levels;
  ++levels;
  return at->outer;
}

// The nearest element wins, and the search ends with the root of the file that it began in. Unlike
// Bind, it goes on past the root of a Template.
const SceneEntry* LayoutReader::FindOperation(Scope& scope, std::string_view name,
                                              bool fromOutside) {
  int levels = 0;
  for (Scope* at = StartOf(scope, fromOutside, levels); at; at = at->outer) {
    for (const auto& part : at->element->parts) {
      const SceneEntry* entry = part.type->Find(name);
      if (entry && entry->kind == SceneEntry::kOperation) return entry;
    }
    if (at->start == Scope::kFile) break;
  }
  return nullptr;
}

// Searches upward from the element itself, level 0, and stops after the root of a Template or
// file, so an id reaches out of a file only if it was given from outside. The bond keeps the level
// and part index, which still hold when the trial objects are gone.
void LayoutReader::Bind(Scope& scope, std::string_view id, bool fromOutside,
                        const Template& value) {
  int levels = 0;
  for (Scope* at = StartOf(scope, fromOutside, levels); at; at = at->outer, ++levels) {
    for (size_t part = 0; part < at->element->parts.size(); ++part) {
      const SceneEntry* entry = at->element->parts[part].type->Find(id);
      if (!entry || (entry->kind != SceneEntry::kNeeds && entry->kind != SceneEntry::kOptional)) {
        continue;
      }
      // Kept on the scope that owns the field, so that two children with the same id meet here.
      if (!entry->many && !at->filled.insert(entry).second) {
        scope.Fail("id " + Quote(id) + " is given twice");
      }
      Component& component = *at->trial->AllComponents()[part];
      bool fits = value ? entry->fillTemplate && entry->fillTemplate(component, value)
                        : entry->fill && entry->fill(component, *scope.trial);
      if (!fits) {
        scope.Fail("this is not what " + std::string(component.Type().name) + " wants as " +
                   Quote(id));
      }
      scope.element->bonds.push_back({levels, part, entry, value});
      return;
    }
    if (at->start != Scope::kNothing) break;
  }
  scope.Fail("no component above has a field for the id " + Quote(id));
}

// Must run after the children, since their ids fill these fields through Bind. Optional fields may
// stay empty.
void LayoutReader::WantFilled(Scope& scope) {
  for (const auto& component : scope.trial->AllComponents()) {
    for (const SceneEntry* entry : component->Type().All()) {
      if (entry->kind == SceneEntry::kNeeds && !entry->isFilled(*component)) {
        scope.Fail(std::string(component->Type().name) + " needs an element with the id " +
                   Quote(entry->name));
      }
    }
  }
}

void LayoutReader::CheckAnimations(Scope& scope) {
  for (const auto& component : scope.trial->AllComponents()) {
    auto* animator = dynamic_cast<Animator*>(component.get());
    if (!animator) continue;
    std::string wrong = AnimatorData::FindMistake(animator->machine, *scope.trial);
    if (!wrong.empty()) scope.Fail(wrong);
  }
}

// Passing the same placeholders down lets nodes deep inside a look use the attributes of the
// element that has it. For a layout's own nodes they are null, and braces are plain text.
void LayoutReader::ReadChildren(Scope& scope, const XmlSource& source, pugi::xml_node parent,
                                const Attributes* placeholders) {
  for (pugi::xml_node node : parent.children()) {
    std::string_view name = node.name();
    if (node.type() != pugi::node_element) {
      if (node.type() == pugi::node_pcdata) source.Fail(node, "text outside of an attribute");
      continue;
    }
    if (name.starts_with("add:")) continue;
    if (placeholders && node.attribute("if")) {
      Condition condition(node.attribute("if"));
      // With if="!icon" and no icon given, both sides are false, so the child stays. One that is
      // dropped here is not built at all.
      if (placeholders->contains(condition.name) != condition.wanted) continue;
    }
    Attributes attributes = TakeAttributes(node, placeholders);
    if (name == "Template") {
      ReadTemplate(scope, source, node, std::move(attributes));
    } else if (name == "Include") {
      scope.element->children.push_back(ReadInclude(scope, source, node, std::move(attributes)));
    } else {
      scope.element->children.push_back(
          ReadElement(source, node, std::move(attributes), &scope, Scope::kNothing, placeholders));
    }
  }
}

// A placeholder must be the whole value. If it names something that was not given, the attribute
// it stands in is left out altogether. A value that is filled in keeps its `from`, so an id from
// outside is still looked for there.
LayoutReader::Attributes LayoutReader::TakeAttributes(pugi::xml_node node,
                                                      const Attributes* placeholders) {
  Attributes attributes;
  for (pugi::xml_attribute attribute : node.attributes()) {
    std::string_view wanted = placeholders ? Placeholder(attribute.value()) : std::string_view();
    if (placeholders && std::string_view(attribute.name()) == "if") continue;
    if (wanted.empty()) {
      attributes.emplace(attribute.name(), Given{attribute.value()});
    } else if (auto found = placeholders->find(wanted); found != placeholders->end()) {
      attributes.emplace(attribute.name(), found->second);
    }
  }
  return attributes;
}

// All but src goes to the root of the other file. Marked kOutside, it is applied last, and its ids
// and operations are looked for in this layout.
std::shared_ptr<const LayoutElement> LayoutReader::ReadInclude(Scope& scope,
                                                               const XmlSource& source,
                                                               pugi::xml_node node,
                                                               Attributes attributes) {
  if (node.first_child()) source.Fail(node, "an Include has no children");
  std::string path = attributes["src"].value;
  attributes.erase("src");
  for (auto& [name, given] : attributes) given.from = Given::kOutside;
  return ReadFile(source, node, path, std::move(attributes), &scope);
}

// The element is built apart from the trial objects around it and bound to a field by its id. With
// a src it finds operations only within its own file; written inline, it also finds those of the
// elements around it.
void LayoutReader::ReadTemplate(Scope& scope, const XmlSource& source, pugi::xml_node node,
                                Attributes attributes) {
  std::shared_ptr<const LayoutElement> element;
  // Where its copies stand is said inside.
  for (const auto& [name, given] : attributes) {
    if (name == "id" || name == "src" || name == "name") continue;
    source.Fail(node, "unknown attribute " + std::string(name));
  }
  std::string path = attributes["src"].value;
  pugi::xml_node child = node.first_child();
  if (!path.empty()) {
    element = ReadFile(source, node, path, {}, nullptr);
  } else if (child && !child.next_sibling()) {
    element = ReadElement(source, child, TakeAttributes(child, nullptr), &scope, Scope::kTemplate);
  } else {
    source.Fail(node, "a Template has a src or one element");
  }
  std::string name = attributes["name"].value;
  // "Rows/ChatRow" gives ChatRow. Without a slash rfind gives npos, and npos + 1 is 0, so the
  // whole path is the name.
  if (name.empty()) name = path.empty() ? element->name : path.substr(path.rfind('/') + 1);
  Bind(scope, attributes["id"].value, false, Template(name, element));
}

// Uses SetOnPart so that the element stores both values with the new part. `fits` also makes the
// axis count as no longer open, so later rules leave its size alone.
void LayoutReader::Fit(Scope& scope, bool width, bool height) {
  AddPart(scope, TypeOf<FitContent>());
  size_t part = scope.element->parts.size() - 1;
  SetOnPart(scope, part, "width", width ? "true" : "false");
  SetOnPart(scope, part, "height", height ? "true" : "false");
  scope.place.x.fits |= width;
  scope.place.y.fits |= height;
}

// Sizes only what the attributes left open, and each rule closes an axis for those after it; what
// is open at the end fills the parent. The root of the layout and of a Template have no parent
// object, so the rules that read scope.outer are skipped for them.
void LayoutReader::ChoosePlace(Scope& scope) {
  auto& x = scope.place.x;
  auto& y = scope.place.y;
  Object* parent = scope.trial->Parent();
  const auto& parts = scope.trial->AllComponents();
  Component* first = parts.empty() ? nullptr : parts.front().get();
  if (scope.trial->Get<ScrollView>()) {
    // Its content's local position is the scroll offset.
    x.usualPivot = 0;
    y.usualPivot = 1;
  }
  if (parent && parent->Get<ScrollView>() && scope.element->name != "scrollbar") {
    ChooseContentPlace(*parent->Get<ScrollView>(), scope);
  }
  if (scope.trial->Get<LayoutGroup>()) {
    // A row is as wide as the column that it stands in, unless that takes its width from the rows.
    if (parent && parent->Get<Column>() && !scope.outer->place.x.fits && x.IsOpen()) x.Fill();
    if (parent && parent->Get<Row>() && !scope.outer->place.y.fits && y.IsOpen()) y.Fill();
    if (x.IsOpen() || y.IsOpen()) Fit(scope, x.IsOpen(), y.IsOpen());
  }
  if (auto* label = scope.trial->Get<Label>()) {
    if (y.IsOpen()) y.size = label->FontSize() * kLineHeight;
    bool inRow = parent && (parent->Get<Row>() || parent->Get<Grid>());
    // On one side, or in a row or grid, it is as wide as its text; elsewhere it fills the width
    // below.
    if (x.IsOpen() && (inRow || x.low || x.high)) Fit(scope, true, false);
  } else if (auto* image = dynamic_cast<Image*>(first)) {
    Vec2 own = image->PreferredSize();
    // The ratio needs both sides above 0. A picture of 200 by 100 with height 50 has ratio 2 and
    // becomes 100 wide; with neither side given, x becomes 200 and y follows as 200 / 2.
    if (own.x > 0 && own.y > 0) {
      float ratio = own.x / own.y;
      if (x.IsOpen()) x.size = y.size ? *y.size * ratio : own.x;
      if (y.IsOpen()) y.size = x.size ? *x.size / ratio : own.y;
    }
  }
  if (x.IsOpen()) x.Fill();
  if (y.IsOpen()) y.Fill();
}

// Hangs the content on the top left corner unless sides or anchors are given, and lets it fill the
// view where that does not scroll. A group stays open along a scrolling axis, so that ChoosePlace
// fits it to its content afterwards.
void LayoutReader::ChooseContentPlace(const ScrollView& view, Scope& scope) {
  auto& x = scope.place.x;
  auto& y = scope.place.y;
  x.usualPivot = 0;
  y.usualPivot = 1;
  if (!x.low && !x.high && !x.anchorMin) x.low = 0;
  if (!y.low && !y.high && !y.anchorMin) y.high = 0;
  bool isGroup = scope.trial->Get<LayoutGroup>();
  if (!view.horizontal && x.IsOpen()) x.Fill();
  if (!view.vertical && y.IsOpen()) y.Fill();
  // The list sizes it itself.
  if (!isGroup && x.IsOpen()) x.size = 0;
  if (!isGroup && y.IsOpen()) y.size = 0;
}

}  // namespace engine
