#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component_type.h"
#include "engine/geometry.h"
#include "engine/ref.h"

namespace engine {

class World;

// A thing of the scene: a name, a place, children and components. Its parent owns it.
class Object final : public Target {
 public:
  ~Object() override;

  std::string name;
  std::string tag;

  // --- Tree. Later children draw in front. ---
  // None for the roots of a scene.
  Object* Parent() const;
  size_t ChildCount() const { return children_.size(); }
  Object& Child(size_t index) const { return *children_[index]; }
  // A new last child (or root, through World), active, without a picture.
  Object& AddChild(std::string childName);
  enum class Keep { kLocal, kWorld };
  // Under the parent as its last child; without one it becomes a root of the running scene.
  void SetParent(Object* parent, Keep keep = Keep::kLocal);
  int SiblingIndex() const;
  // A position beyond the end means the last.
  void SetSiblingIndex(int index);
  // By the path of names below this one, hidden objects included: "btn/text".
  Object* Find(std::string_view path) const;
  // The first object of that name anywhere below, hidden ones included.
  Object* FindDeep(std::string_view childName) const;
  bool IsBelow(const Object& ancestor) const;
  // Takes the object out of the tree at once; its memory goes at the end of the frame.
  void Destroy();
  // Also while it is hidden.
  void DestroyAfter(float seconds);
  void DestroyChildren();
  bool IsDestroyed() const { return destroyed_; }
  void SurviveSceneLoads();

  // --- Activity. ---
  void SetActive(bool active);
  bool IsActiveSelf() const { return activeSelf_; }
  // It and all its parents are active.
  bool IsActive() const { return active_; }
  // Whether they were at the last RememberActive, which also remembers it for all below.
  bool WasActive() const { return wasActive_; }
  void RememberActive();

  // --- Components. ---
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(TypeOf<T>()));
  }
  Component& Add(const ComponentType& type);
  // The first one of the class or of a class derived from it.
  template <class T>
  T* Get() const {
    for (const auto& component : components_) {
      if (T* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
  }
  template <class T>
  T* GetInParents() const {
    for (const Object* at = this; at; at = at->Parent()) {
      if (T* found = at->Get<T>()) return found;
    }
    return nullptr;
  }
  // On this object or below it, depth first.
  template <class T>
  T* GetInChildren(bool hiddenToo = false) const {
    if (!hiddenToo && !activeSelf_) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const auto& child : children_) {
      if (T* found = child->GetInChildren<T>(hiddenToo)) return found;
    }
    return nullptr;
  }
  template <class T>
  void CollectInChildren(std::vector<T*>& found, bool hiddenToo = false) const {
    if (!hiddenToo && !activeSelf_) return;
    for (const auto& component : components_) {
      if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
    }
    for (const auto& child : children_) child->CollectInChildren(found, hiddenToo);
  }
  const std::vector<std::unique_ptr<Component>>& AllComponents() const { return components_; }

  // --- Place. An object hangs on its parent's rectangle by two anchors, given as fractions of it;
  // where they differ, it stretches with the parent. ---
  Vec2 AnchorMin() const { return anchorMin_; }
  Vec2 AnchorMax() const { return anchorMax_; }
  void SetAnchors(Vec2 min, Vec2 max);
  void SetAnchors(Vec2 both) { SetAnchors(both, both); }
  Vec2 Pivot() const { return pivot_; }
  void SetPivot(Vec2 pivot);
  // From the anchors' point to the pivot.
  Vec2 AnchoredPosition() const { return anchored_; }
  void SetAnchoredPosition(Vec2 position);
  // From the parent's pivot to this one.
  Vec2 LocalPosition() const;
  void SetLocalPosition(Vec2 position);
  Vec2 Position() const;  // in the world
  void SetPosition(Vec2 position);
  // Clockwise turns are negative.
  float Rotation() const { return rotation_; }
  void SetRotation(float degrees);
  Vec2 Scale() const { return scale_; }
  void SetScale(Vec2 scale);
  void SetScale(float both) { SetScale({both, both}); }
  // Shows it, with all that is on it, so much lower than it stands.
  void Sink(float depth);
  // The size beyond what the anchors give.
  Vec2 SizeDelta() const { return sizeDelta_; }
  void SetSizeDelta(Vec2 delta);
  Vec2 Size() const;
  void SetSize(Vec2 size);
  // Around the pivot, in its own units.
  Rect LocalRect() const;
  const Affine& ToWorld() const;
  Vec2 ToLocal(Vec2 worldPoint) const { return ToWorld().Inverse() * worldPoint; }
  // Whether the world point lies on its rectangle.
  bool Covers(Vec2 worldPoint) const {
    return !ToWorld().IsFlat() && LocalRect().Contains(ToLocal(worldPoint));
  }

  // Asks for OnLayout of its components before the next drawing.
  void RequestLayout();
  // Something that is drawn here changed.
  void RequestDraw();
  // Of the last such change here or below: what has an older one can be drawn as it was.
  uint64_t DrawVersion() const { return drawVersion_; }

 private:
  friend class World;
  friend class Component;
  explicit Object(World& world);

  std::unique_ptr<Object> Detach();
  // As the last child. RefreshActive must follow.
  void Attach(Object& parent, std::unique_ptr<Object> self);
  void KeepInWorld(const Affine& old);
  void RefreshActive();
  void CollectActivityChange(std::vector<Ref<Object>>& changed);
  void Wake(Component& component);
  void Enable(Component& component);
  void Disable(Component& component);
  void MarkDestroyed();
  template <class Step>
  void ForEachComponentBelow(Step step);
  void PlaceChanged(bool sizeToo);
  void ForgetPlace(bool sizeToo);
  void ChildrenChanged();
  void ResolvePlace() const;

  World& world_;
  Object* parent_ = nullptr;
  std::vector<std::unique_ptr<Object>> children_;
  std::vector<std::unique_ptr<Component>> components_;
  bool activeSelf_ = true;
  bool active_ = false;
  bool wasActive_ = false;
  bool destroyed_ = false;
  bool isRoot_ = false;
  bool hasLayout_ = false;
  bool layoutAsked_ = false;

  Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
  Vec2 anchored_, sizeDelta_, scale_{1, 1};
  float rotation_ = 0;
  float depth_ = 0;
  uint64_t drawVersion_ = 0;
  // Worked out when asked for.
  mutable Vec2 size_, local_;
  mutable Affine toWorld_;
  mutable bool placeKnown_ = false;
};

}  // namespace engine
