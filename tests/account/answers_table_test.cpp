/*
 * Asks AnswerHandlers, without sending a message, whether it has a handler for each code in a
 * fixed list.
 */
#include <gtest/gtest.h>

#include "account/answer_dispatch.h"

namespace game {
namespace {

// All answers and notices of the routers "us" and "st".
TEST(AnswersTableTest, KnowsEveryCode) {
  // A failure names its code and the loop goes on, so one run shows all that are unknown. Handlers
  // whose codes are not listed go unnoticed, so a new code has to be added here.
  for (const char* code :
       {"AC",    "ARA",  "BBIA", "BGIA", "CARA",  "CB",    "CBC",  "CBS",  "CBSAA", "CBSC", "CDA",
        "CDMA",  "CDR",  "CEA",  "CGA",  "CIA",   "CIGA",  "CJRA", "CLA",  "CLC",   "CLJR", "CLM",
        "CLRA",  "CMDR", "CMLA", "COCA", "CPDRA", "CR",    "CRD",  "CRS",  "CSA",   "CSEA", "DB",
        "DCC",   "DS",   "DU",   "GCDA", "GEARA", "GEARC", "GFC",  "GIC",  "GIDA",  "GP",   "IGPA",
        "LC",    "LEA",  "LEHA", "LGIA", "LJA",   "LM",    "LMA",  "LMUA", "LNDA",  "LRA",  "LSA",
        "MADRC", "MCP",  "MD",   "MRC",  "OAKC",  "OC",    "PRA",  "PU",   "QR",    "RA",   "RC",
        "SC",    "SDA",  "SEC",  "SEHA", "SERA",  "SRD",   "SU",   "TC",   "UCD",   "UD",   "UG",
        "UGE",   "UMRA", "USA",  "VC"}) {
    EXPECT_TRUE(AnswerHandlers::Knows(code)) << code;
  }
}

}  // namespace
}  // namespace game
