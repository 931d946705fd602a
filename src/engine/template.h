#pragma once

#include <memory>
#include <string>

namespace engine {

struct LayoutElement;
class Object;

// A piece of layout from which objects are made: a layout file, or an element inside one that its
// screen copies, such as the row of a list.
class Template {
 public:
  Template() = default;
  Template(std::string name, std::shared_ptr<const LayoutElement> element)
      : name_(std::move(name)), element_(std::move(element)) {}

  explicit operator bool() const { return element_ != nullptr; }
  const std::string& Name() const { return name_; }
  const LayoutElement& Element() const { return *element_; }

 private:
  std::string name_;
  std::shared_ptr<const LayoutElement> element_;
};

// Makes the template's objects below the parent, or as a root of the running scene. The new object
// is named after the template with "(Clone)" appended; its created and enabled steps have run when
// this returns, unless it is hidden.
Object& Instantiate(const Template& source, Object* parent = nullptr);

}  // namespace engine
