/*
 * Keeps a map from names to component types, and looks up scene entries in a class's own table and
 * the tables it extends. Registration fills the map; a lookup answers null for an unknown name.
 */
#include "engine/component_type.h"

#include <map>

#include "engine/binding.h"

namespace engine {
namespace {

// Built on first use, so that static objects in other .cpp files can register before main, in
// whatever order they start.
std::map<std::string_view, const ComponentType*>& Registered() {
  static std::map<std::string_view, const ComponentType*> types;
  return types;
}

const SceneEntry* FindIn(const SceneEntry* entries, size_t count, std::string_view name) {
  for (size_t i = 0; i < count; ++i) {
    if (entries[i].kind != SceneEntry::kBase && entries[i].name == name) return &entries[i];
  }
  // Bases come second, so an entry of the class itself hides one of the same name further down.
  for (size_t i = 0; i < count; ++i) {
    if (entries[i].kind != SceneEntry::kBase) continue;
    if (auto* found = FindIn(entries[i].base, entries[i].baseCount, name)) return found;
  }
  return nullptr;
}

void Collect(const SceneEntry* entries, size_t count, std::vector<const SceneEntry*>& all) {
  for (size_t i = 0; i < count; ++i) {
    if (entries[i].kind == SceneEntry::kBase) {
      Collect(entries[i].base, entries[i].baseCount, all);
    } else {
      all.push_back(&entries[i]);
    }
  }
}

}  // namespace

const SceneEntry* ComponentType::Find(std::string_view entry) const {
  return FindIn(entries, entryCount, entry);
}

std::vector<const SceneEntry*> ComponentType::All() const {
  std::vector<const SceneEntry*> all;
  Collect(entries, entryCount, all);
  return all;
}

const ComponentType* FindComponentType(std::string_view name) {
  auto found = Registered().find(name);
  return found == Registered().end() ? nullptr : found->second;
}

// Stores the type's address and a view of its name, so the type has to outlive the lookups.
void RegisterComponentType(const ComponentType& type) { Registered()[type.name] = &type; }

}  // namespace engine
