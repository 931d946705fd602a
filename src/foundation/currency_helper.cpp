/*
 * Turns a currency code into the symbol that people write, by binary search in a constant table.
 * The search needs the rows in ascending order of code: a new currency must go in its alphabetical
 * place, or lookups can miss it or its neighbours. Several codes share a symbol, such as AUD and
 * USD, so a symbol doesn't lead back to one code.
 */
#include "foundation/currency_helper.h"

#include <algorithm>
#include <iterator>

namespace game {
namespace {

// Both views point at string literals, which live as long as the program, so a row owns nothing
// and copies nothing.
struct Currency {
  std::string_view code;
  std::string_view symbol;
};

// Sorted by code. The mark after Arabic letters keeps their last dot on its side.
constexpr Currency kCurrencies[] = {
    {"AED", "د.إ.\u200F"},  {"AFN", "؋\u200F "},    {"ALL", "Lek"},         {"AMD", "դր."},
    {"ARS", "$"},           {"AUD", "$"},           {"AZN", "man."},        {"BAM", "KM"},
    {"BDT", "৳"},           {"BGN", "лв."},         {"BHD", "د.ب.\u200F "}, {"BND", "$"},
    {"BOB", "$b"},          {"BRL", "R$"},          {"BYR", "р."},          {"BZD", "BZ$"},
    {"CAD", "$"},           {"CHF", "fr."},         {"CLP", "$"},           {"CNY", "¥"},
    {"COP", "$"},           {"CRC", "₡"},           {"CSD", "Din."},        {"CZK", "Kč"},
    {"DKK", "kr."},         {"DOP", "RD$"},         {"DZD", "DZD"},         {"EEK", "kr"},
    {"EGP", "ج.م.\u200F "}, {"ETB", "ETB"},         {"EUR", "€"},           {"GBP", "£"},
    {"GEL", "Lari"},        {"GTQ", "Q"},           {"HKD", "HK$"},         {"HNL", "L."},
    {"HRK", "kn"},          {"HUF", "Ft"},          {"IDR", "Rp"},          {"ILS", "₪"},
    {"INR", "₹"},           {"IQD", "د.ع.\u200F "}, {"IRR", "ريال\u200F "}, {"ISK", "kr."},
    {"JMD", "J$"},          {"JOD", "د.ا.\u200F "}, {"JPY", "¥"},           {"KES", "S"},
    {"KGS", "сом"},         {"KHR", "៛"},           {"KRW", "₩"},           {"KWD", "د.ك.\u200F "},
    {"KZT", "Т"},           {"LAK", "₭"},           {"LBP", "ل.ل.\u200F "}, {"LKR", "රු."},
    {"LTL", "Lt"},          {"LVL", "Ls"},          {"LYD", "د.ل.\u200F "}, {"MAD", "د.م.\u200F "},
    {"MKD", "ден."},        {"MNT", "₮"},           {"MOP", "MOP"},         {"MVR", "ރ."},
    {"MXN", "$"},           {"MYR", "RM"},          {"NIO", "N"},           {"NOK", "kr"},
    {"NPR", "रु"},           {"NZD", "$"},           {"OMR", "ر.ع.\u200F "}, {"PAB", "B/."},
    {"PEN", "S/."},         {"PHP", "PhP"},         {"PKR", "Rs"},          {"PLN", "zł"},
    {"PYG", "Gs"},          {"QAR", "ر.ق.\u200F "}, {"RON", "lei"},         {"RSD", "Din."},
    {"RUB", "р."},          {"RWF", "RWF"},         {"SAR", "ر.س.\u200F "}, {"SEK", "kr"},
    {"SGD", "$"},           {"SYP", "ل.س.\u200F "}, {"THB", "฿"},           {"TJS", "т.р."},
    {"TMT", "m."},          {"TND", "د.ت.\u200F "}, {"TRY", "TL"},          {"TTD", "TT$"},
    {"TWD", "NT$"},         {"UAH", "₴"},           {"USD", "$"},           {"UYU", "$U"},
    {"UZS", "so'm"},        {"VEF", "Bs. F."},      {"VND", "₫"},           {"XOF", "XOF"},
    {"YER", "ر.ي.\u200F "}, {"ZAR", "R"},           {"ZWL", "Z$"},
};

}  // namespace

std::string CurrencyHelper::GetCurrencySymbol(std::string_view code) {
  // This finds the first row whose code is not less than the one sought. "EUR" lands on its own
  // row, "EUX" on GBP, and "ZZZ" on the end of the table.
  const Currency* found = std::ranges::lower_bound(kCurrencies, code, {}, &Currency::code);
  // The end is ruled out before the row is read. The codes must then be equal, or "EUX" would get
  // the symbol of the pound. Small letters sort behind capitals, so "eur" runs to the end and
  // gives an empty string.
  return std::string(found != std::end(kCurrencies) && found->code == code ? found->symbol : "");
}

}  // namespace game
