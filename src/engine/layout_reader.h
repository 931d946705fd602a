#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/layout_element.h"
#include "engine/layout_place.h"
#include "engine/object.h"
#include "engine/xml_source.h"

namespace engine {

class ScrollView;

// Turns the XML of one layout into elements. It builds every object once on trial, outside the
// scene, so that each mistake is found here and none is left for the running game.
class LayoutReader {
 public:
  // With `wantResources`, missing pictures and sounds, and animations that don't fit their object,
  // are mistakes too.
  explicit LayoutReader(bool wantResources) : wantResources_(wantResources) {}
  std::shared_ptr<const LayoutElement> Read(const XmlSource& source);

 private:
  struct Given {
    std::string value;
    // Each changes what those before it set. Ids and operations that come from the layout that
    // includes this one are looked for there.
    enum From { kLook, kLayout, kOutside } from = kLayout;
  };
  using Attributes = std::map<std::string, Given, std::less<>>;

  // The element being read. The chain leads up to the root, through the layouts that include it.
  struct Scope {
    enum Start { kNothing, kFile, kTemplate };
    Scope(const XmlSource& s, pugi::xml_node n, Scope* o, Start at)
        : source(s), node(n), outer(o), start(at) {}

    const XmlSource& source;
    pugi::xml_node node;
    Scope* outer;
    Start start;

    std::shared_ptr<LayoutElement> element = std::make_shared<LayoutElement>();
    Object* trial = nullptr;
    Attributes attributes;
    pugi::xml_node look;
    std::set<std::string, std::less<>> lookTakes;  // attributes that the look hands to its children
    LayoutPlace place;
    std::set<const SceneEntry*> filled;

    [[noreturn]] void Fail(const std::string& what) const { source.Fail(node, what); }
  };

  // The children of a look pass its {placeholders} on to their own.
  std::shared_ptr<const LayoutElement> ReadElement(const XmlSource& source, pugi::xml_node node,
                                                   Attributes attributes, Scope* outer,
                                                   Scope::Start start,
                                                   const Attributes* placeholders = nullptr);
  // The root of another layout file, with the attributes that the file's user adds.
  std::shared_ptr<const LayoutElement> ReadFile(const XmlSource& user, pugi::xml_node node,
                                                std::string_view path, Attributes attributes,
                                                Scope* outer);
  std::shared_ptr<const LayoutElement> ReadInclude(Scope& scope, const XmlSource& source,
                                                   pugi::xml_node node, Attributes attributes);
  void ReadChildren(Scope& scope, const XmlSource& source, pugi::xml_node parent,
                    const Attributes* placeholders);
  void ReadTemplate(Scope& scope, const XmlSource& source, pugi::xml_node node,
                    Attributes attributes);

  // With the {placeholders} of a look filled in.
  static Attributes TakeAttributes(pugi::xml_node node, const Attributes* placeholders);

  void AddParts(Scope& scope);
  void AddImpliedParts(Scope& scope);
  void ChooseName(Scope& scope);
  Component& AddPart(Scope& scope, const ComponentType& type);
  void TakeLook(Scope& scope);
  void ApplyAttribute(Scope& scope, std::string_view name, const Given& given);
  bool SetOnPart(Scope& scope, size_t part, std::string_view name, const std::string& value);
  bool Connect(Scope& scope, std::string_view name, const Given& given);
  static LayoutOperation ReadOperation(Scope& scope, const Given& given);
  // Where ids and operations are looked for first, and how many levels above the scope that is.
  static Scope* StartOf(Scope& scope, bool fromOutside, int& levels);
  static const SceneEntry* FindOperation(Scope& scope, std::string_view name, bool fromOutside);
  void Fit(Scope& scope, bool width, bool height);
  void ChoosePlace(Scope& scope);
  void ChooseContentPlace(const ScrollView& view, Scope& scope);
  // Lets the object, or the template if there is one, fill the field of that name.
  void Bind(Scope& scope, std::string_view id, bool fromOutside, const Template& value);
  void WantFilled(Scope& scope);
  static void CheckAnimations(Scope& scope);

  bool wantResources_;
  int depth_ = 0;
  int count_ = 0;
  std::map<std::string, XmlSource> files_;
  std::vector<std::string> open_;  // files being read, to find those that include themselves
};

}  // namespace engine
