#include "engine/layout.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/binding.h"
#include "engine/button.h"
#include "engine/image.h"
#include "engine/label.h"
#include "tests/support/harness.h"

namespace engine {
namespace {

using testing::HasSubstr;

class EngineLayout : public testing::TestWithParam<std::string> {};

TEST_P(EngineLayout, Loads) {
  tests::Harness game;
  EXPECT_NO_THROW(layout::Check(GetParam()));
}

INSTANTIATE_TEST_SUITE_P(Files, EngineLayout, testing::ValuesIn(tests::LayoutFiles("Test")));

}  // namespace
}  // namespace engine
