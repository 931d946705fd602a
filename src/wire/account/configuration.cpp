/*
 * Instantiates the formatters for document requests and friend notice reports.
 */
#include "wire/account/configuration.h"

#include "wire/formatter.h"

template struct wire::Formatters<wire::ConfigurationRecords>;
