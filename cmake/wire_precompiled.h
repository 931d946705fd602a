// What nearly every source of the wire layer includes, compiled once.
#include <algorithm>
#include <array>
#include <charconv>
#include <chrono>
#include <memory>
#include <numeric>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>
