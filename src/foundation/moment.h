#pragma once

#include <type_traits>

#include "engine/world.h"

namespace game {

using namespace engine;

// Something that happens in one folder and matters to folders above it, which that one does not
// know. Each of them says in its own folder what it then does:
//
//   inline constinit Moment<> loggedOut;                                     // below
//   const Hearer forgetClub(loggedOut, [] { The<ClubManager>().Reload(); });  // above
//
// A hearer stands for as long as the program runs, so that nothing has to exist before it hears.
// They come in no particular order, and one that fails keeps the moment from nobody else.
template <class... Args>
class Moment {
 public:
  using Hear = void (*)(Args...);
  struct Entry {
    Hear hear = nullptr;
    const Entry* next = nullptr;
  };

  void Join(Entry& entry) {
    entry.next = first_;
    first_ = &entry;
  }
  void operator()(Args... args) const {
    for (const Entry* each = first_; each; each = each->next) {
      World::Current()->Guard("moment", [&] { each->hear(args...); });
    }
  }

 private:
  const Entry* first_ = nullptr;
};

template <class... Args>
class Hearer {
 public:
  Hearer(Moment<Args...>& moment, std::type_identity_t<typename Moment<Args...>::Hear> hear)
      : entry_{hear} {
    moment.Join(entry_);
  }
  Hearer(const Hearer&) = delete;

 private:
  typename Moment<Args...>::Entry entry_;
};

}  // namespace game
