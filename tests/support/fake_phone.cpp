#include "tests/support/fake_phone.h"

namespace tests {
namespace {

// Puts a double into a place of the phone.
template <class Interface>
struct Put {
  std::unique_ptr<Interface>& place;

  template <class Fake>
  operator Fake&() const {
    auto fake = std::make_unique<Fake>();
    Fake& placed = *fake;
    place = std::move(fake);
    return placed;
  }
};

}  // namespace

FakePhone::FakePhone(engine::World& world) : FakePhone(*world.phone) {}

FakePhone::FakePhone(engine::Phone& phone)
    : device(Put{phone.device}),
      reachability(Put{phone.reachability}),
      permissions(Put{phone.permissions}),
      browser(Put{phone.browser}),
      sharing(Put{phone.sharing}),
      notifications(Put{phone.notifications}),
      calls(Put{phone.calls}),
      http(Put{phone.http}),
      audio(Put{phone.audio}),
      ads(Put{phone.ads}),
      analytics(Put{phone.analytics}),
      attribution(Put{phone.attribution}),
      deepLinks(Put{phone.deepLinks}),
      backend(Put{phone.backend}),
      review(Put{phone.review}),
      social(Put{phone.social}),
      store(Put{phone.store}),
      support(Put{phone.support}),
      videoLinks(Put{phone.videoLinks}),
      voice(Put{phone.voice}) {}

}  // namespace tests
