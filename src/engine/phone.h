#pragma once

namespace engine {

// The phone and the outside services, one small interface each.
class Phone {
 public:
};

}  // namespace engine
