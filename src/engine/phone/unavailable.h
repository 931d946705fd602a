#pragma once

namespace engine {

class Phone;

// Puts services in place that answer, each in its own way, that they are not available here.
void UseUnavailableServices(Phone& phone);

}  // namespace engine
