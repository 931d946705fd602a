#include "engine/animator.h"

#include <gtest/gtest.h>

#include "engine/animator_data.h"

namespace engine {
namespace {

TEST(AnimatorData, TellsFileAndLineOfWhatIsWrong) {
  struct {
    const char* text;
    const char* error;
  } cases[] = {
      {"<Animator>\n<State name='A'>", "x:2: "},
      {"<Animator>\n<State name='A'/>\n<Transition to='B' after='1'/></Animator>",
       "x:3: no state B"},
      {"<Animator>\n<State name='A'>\n<Clip property='y'>0:a</Clip></State></Animator>",
       "x:3: not a number: a"},
      {"<Animator><State name='A'/>\n<Transition to='A' when='open'/></Animator>",
       "x:2: no parameter open"},
  };
  for (const auto& wrong : cases) {
    try {
      AnimatorData::Parse("x", wrong.text);
      ADD_FAILURE() << wrong.text;
    } catch (const std::runtime_error& error) {
      EXPECT_EQ(std::string(error.what()).rfind(wrong.error, 0), 0u) << error.what();
    }
  }
}

}  // namespace
}  // namespace engine
