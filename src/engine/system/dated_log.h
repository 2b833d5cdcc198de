#pragma once

// Makes each line of the log begin with the date and time (UTC), from this call on. For servers, which run
// for months.
void addDatesToLog();
