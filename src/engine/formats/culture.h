#pragma once
#include <vector>

#include "engine/fields/fields.h"

// How a language and region write numbers and dates. A new one is English.
struct Culture {
  FreeText name = "en-US";
  FreeText group = ",";  // between groups of three digits
  FreeText decimal = ".";
  FreeText moment = "dd MMM yyyy, hh:mm tt";  // a day and its time, as a picture for formatDate
  std::vector<FreeText> months{"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                               "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
  FreeText morning = "AM", afternoon = "PM";
  FreeText euros = "€{0:N2}";  // a price
  FreeText between = ", ";     // the things of a list
  FreeText percent = "%";
  bool percentFirst = false;  // %50
  WORDS(name)
  FIELDS(name, group, decimal, moment, months, morning, afternoon, euros, between, percent, percentFirst)
};

inline const Culture english;
