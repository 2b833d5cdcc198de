#pragma once
#include <vector>

#include "engine/fields/fields.h"

// How a language and region write numbers and dates. The default is English.
struct Culture {
  FreeText name = "en-US";
  FreeText group = ",";  // separates groups of three digits
  FreeText decimal = ".";
  std::vector<FreeText> months{"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                               "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
  FreeText morning = "AM", afternoon = "PM";
  FreeText euros = "€{0:N2}";  // format of a price in euros
  FreeText between = ", ";     // separates the items of a list
  FreeText percent = "%";
  bool percentFirst = false;  // whether the percent sign stands first: %50
  WORDS(name)
  FIELDS(name, group, decimal, months, morning, afternoon, euros, between, percent, percentFirst)
};

inline const Culture english;
