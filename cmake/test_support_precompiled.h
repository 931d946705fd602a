// What every test of a screen includes, compiled once.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/component_type.h"
#include "engine/phone.h"
#include "tests/support/harness.h"
