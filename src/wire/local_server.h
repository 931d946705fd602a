#pragma once

namespace wire {

// Where a game server on this machine listens, and offers its bundles, unless told otherwise.
constexpr int kLocalServerPort = 8300;
constexpr int kLocalBundlesPort = 8301;

}  // namespace wire
