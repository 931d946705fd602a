#pragma once

#include <memory>
#include <type_traits>

namespace engine {

// The base of everything that a Ref can watch.
class Target {
 public:
  Target() = default;
  Target(const Target&) = delete;
  Target& operator=(const Target&) = delete;

 protected:
  virtual ~Target();
  // From here on every Ref to this reads as none.
  void Forget();

 private:
  template <class T>
  friend class Ref;
  std::shared_ptr<Target*> Handle();

  std::shared_ptr<Target*> handle_;
  bool forgotten_ = false;
};

// A step used a Ref whose target is gone, as a late answer to a closed screen does. It ends there,
// and World::Guard reports it.
[[noreturn]] void EndStepWithoutTarget(const char* use);

// A weak reference: it reads as none once its target is destroyed. Using it then ends the step.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : handle_(target ? static_cast<Target*>(target)->Handle() : nullptr) {}
  Ref(T& target) : Ref(&target) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> &&(!std::is_same_v<U, T>)Ref(const Ref<U>& other)
      : Ref(other.get()) {}

  T* get() const { return handle_ ? static_cast<T*>(*handle_) : nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    T* target = get();
    if (!target) EndStepWithoutTarget(__PRETTY_FUNCTION__);
    return *target;
  }
  explicit operator bool() const { return get() != nullptr; }
  bool operator==(const Ref& other) const { return get() == other.get(); }
  bool operator==(const T* other) const { return get() == other; }

 private:
  std::shared_ptr<Target*> handle_;
};

}  // namespace engine
