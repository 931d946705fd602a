// Every layout fits the components that it names, and its pictures exist.

#include <gtest/gtest.h>

#include "tests/support/harness.h"

namespace {

class Layouts : public testing::TestWithParam<std::string> {};

// A layout that does not fit makes Check throw, and each file is a test of its own.
TEST_P(Layouts, Loads) {
  tests::Harness game;
  EXPECT_NO_THROW(engine::layout::Check(GetParam()));
}

INSTANTIATE_TEST_SUITE_P(All, Layouts, testing::ValuesIn(tests::LayoutFiles()),
                         [](const auto& file) {
                           // Test names may hold only letters, digits and underscores. A path
                           // ending in screens/a/b.c gives a_b_c, and keeping the folder tells
                           // equal file names apart.
                           std::string name = file.param.substr(file.param.find("screens/") + 8);
                           for (char& c : name)
                             c = std::isalnum(static_cast<unsigned char>(c)) ? c : '_';
                           return name;
                         });

}  // namespace
