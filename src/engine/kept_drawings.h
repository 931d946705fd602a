#pragma once

#include <memory>
#include <string>

#include "engine/bitmap.h"

namespace engine {

// Drawings that took long to make, on disk, so that the next start finds them. Any thread may call
// these. Nothing is kept before the folder is open.
namespace kept_drawings {

// Also deletes the oldest when there are too many.
void Open(const std::string& folder);
bool Has(const std::string& name);
// None when it is not there or damaged. The name is part of a path.
std::shared_ptr<Bitmap> Find(const std::string& name);
// Written in the background; its pixels must stay as they are.
void Add(const std::string& name, std::shared_ptr<const Bitmap> drawing);
// Until all is written.
void Finish();

}  // namespace kept_drawings

}  // namespace engine
