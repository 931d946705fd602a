#pragma once

namespace engine {

class Phone;

// Puts in place what a desktop can do: open addresses, copy texts, show notifications, keep an
// identifier, follow a link from the command line.
void UseDesktopDevice(Phone& phone);

}  // namespace engine
