#include "server/host.h"

#include <gtest/gtest.h>

#include "tests/support/temporary_data.h"

namespace server {
namespace {

// Two would write over each other's players.
TEST(Host, HasItsFolderToItself) {
  tests::TemporaryData data;
  const Host::Options options{.folder = data.Folder() + "/server"};
  {
    Host first(options);
    EXPECT_THROW(Host{options}, engine::files::FolderInUse);
  }
  Host next(options);
}

}  // namespace
}  // namespace server
