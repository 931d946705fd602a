#pragma once

#include <stdexcept>
#include <string>

#include "engine/resources.h"
#include "wire/json.h"

namespace server {

// A document that clients have built in, read anew each time: "Config/gold_store".
template <class Document>
Document BuiltIn(const std::string& path) {
  Document document;
  std::string error;
  auto text = engine::resources::Read(path);
  if (!text || !wire::FromJson(*text, document, &error)) {
    throw std::runtime_error(path + ": " + error);
  }
  return document;
}

}  // namespace server
