#pragma once

#include <gtest/gtest.h>

#include <string>
#include <typeinfo>

#include "tests/wire/fill.h"
#include "wire/json.h"

namespace wire {

// What the text becomes when it is read and written again.
template <class T>
std::string Rewrite(const std::string& text) {
  T record;
  std::string error;
  return FromJson(text, record, &error) ? ToJson(record) : error;
}

// One record, reduced to plain functions: there are hundreds of them to compile.
struct Sample {
  const char* type;
  std::string empty, filled;
  std::string (*rewrite)(const std::string&);
};

inline void Check(const Sample& sample) {
  SCOPED_TRACE(sample.type);
  EXPECT_EQ(sample.rewrite(sample.empty), sample.empty);
  EXPECT_EQ(sample.rewrite(sample.filled), sample.filled);
  EXPECT_EQ(sample.rewrite("{}"), sample.empty);
}

// Every record of a list reads what it wrote.
template <class... T>
void ExpectRoundTrips(Records<T...>) {
  for (const Sample& sample :
       {Sample{typeid(T).name(), ToJson(T()), ToJson(Filled<T>()), &Rewrite<T>}...}) {
    Check(sample);
  }
}

}  // namespace wire
