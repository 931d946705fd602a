/*
 * Reads the configuration documents for the tests and collects the tags of the string table. Paths
 * are relative, so the tests must run from the folder that holds assets.
 */
#pragma once

#include <gtest/gtest.h>

#include <fstream>
#include <iterator>
#include <set>
#include <string>

#include "wire/account/documents.h"
#include "wire/json.h"

// The text of a document in assets/config.
inline std::string DocumentText(const std::string& name) {
  std::ifstream file("assets/config/" + name + ".json", std::ios::binary);
  EXPECT_TRUE(file) << name << " is missing";
  return {std::istreambuf_iterator<char>(file), {}};
}

template <class T>
T ReadDocument(const std::string& name) {
  // A failed read is reported but does not stop the test; the caller then gets whatever was filled
  // in.
  T document;
  std::string error;
  EXPECT_TRUE(wire::FromJson(DocumentText(name), document, &error)) << name << ": " << error;
  return document;
}

// The tags that the string table has a row for.
inline const std::set<std::string>& LocaleTags() {
  // Filled on the first call and kept, so the table is read once for all tag checks.
  static const std::set<std::string> tags = [] {
    std::set<std::string> found;
    for (const wire::LocaleTag& row : ReadDocument<wire::LocaleConfig>("locale").localeTags) {
      found.insert(row.key);
    }
    return found;
  }();
  return tags;
}
