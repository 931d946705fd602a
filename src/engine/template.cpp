/*
 * Makes a tree of objects from a layout element, and later carries a widget's operation to the
 * component that offers it. Make creates one object with its components and attributes; Finish
 * then fills the bonds and goes on to the children, from the root down. The root itself enters the
 * world last, when Instantiate places the finished tree.
 */
#include "engine/template.h"

#include "engine/binding.h"
#include "engine/layout_element.h"
#include "engine/object.h"
#include "engine/world.h"

namespace engine {
namespace {

// Makes the objects of a layout, from the root down.
class Builder {
 public:
  explicit Builder(World& world) : world_(world) {}

  std::unique_ptr<Object> Build(const LayoutElement& root) {
    std::unique_ptr<Object> object = Make(root);
    Finish(root, *object);
    return object;
  }

 private:
  std::unique_ptr<Object> Make(const LayoutElement& element) {
    std::unique_ptr<Object> object = world_.Make(element.name);
    object->tag = element.tag;
    object->SetActive(element.active);
    const LayoutElement::Place& place = element.place;
    object->SetAnchors(place.anchorMin, place.anchorMax);
    object->SetPivot(place.pivot);
    object->SetAnchoredPosition(place.anchored);
    object->SetSizeDelta(place.sizeDelta);
    object->SetScale(place.scale);
    object->SetRotation(place.rotation);
    for (const auto& part : element.parts) object->Add(*part.type);
    // A part may set something on another.
    for (size_t i = 0; i < element.parts.size(); ++i) {
      const auto& part = element.parts[i];
      // Components are matched to parts by position, as are the bonds in Finish, so both lists
      // must keep the same order. All parts are added before the first attribute is set.
      Component& component = *object->AllComponents()[i];
      for (const auto& attribute : part.attributes) attribute.set(component, attribute.text);
      for (const auto& each : part.operations) each.connect(component, each.operation);
    }
    return object;
  }

  void Finish(const LayoutElement& element, Object& object) {
    path_.push_back(&object);
    for (const auto& bond : element.bonds) {
      // Levels count upwards from the object itself, which is 0. With root, row and label on the
      // path, 2 levels give index 3 - 1 - 2 = 0, the root.
      Object& above = *path_[path_.size() - 1 - bond.levels];
      Component& component = *above.AllComponents()[bond.part];
      if (bond.value) {
        bond.entry->fillTemplate(component, bond.value);
      } else {
        bond.entry->fill(component, object);
      }
    }
    for (const auto& child : element.children) {
      // The child is placed below its parent before its own bonds are filled and its children
      // made.
      Finish(*child, world_.Place(Make(*child), &object));
    }
    path_.pop_back();
  }

  World& world_;
  // The objects from the root to the one being finished. Each Finish removes what it pushed, so
  // the levels of the next sibling count correctly.
  std::vector<Object*> path_;
};

}  // namespace

Object& Instantiate(const Template& source, Object* parent) {
  World& world = *World::Current();
  std::unique_ptr<Object> object = Builder(world).Build(source.Element());
  // The name is changed before Place, so whatever runs during placing finds the final one.
  object->name = source.Name() + "(Clone)";
  return world.Place(std::move(object), parent);
}

void LayoutOperation::Call(Component& widget, std::string_view value) const {
  // The search begins at the widget's own object and goes up; the nearest operation of this name
  // is called, and no other. An entry of the same name but another kind is passed over.
  for (const Object* at = &widget.Owner(); at; at = at->Parent()) {
    for (const auto& component : at->AllComponents()) {
      const SceneEntry* entry = component->Type().Find(name);
      if (!entry || entry->kind != SceneEntry::kOperation) continue;
      entry->call(*component, takesValue ? value : std::string_view(argument));
      return;
    }
  }
  World::Current()->ReportError("layout", "nothing above " + widget.Owner().name + " has " + name);
}

std::function<void()> CallerOf(Component& widget,
                               std::shared_ptr<const LayoutOperation> operation) {
  // The operation is shared, but the widget is held by reference: the function must not be called
  // after the widget is gone.
  return [&widget, operation = std::move(operation)] { operation->Call(widget, {}); };
}

}  // namespace engine
