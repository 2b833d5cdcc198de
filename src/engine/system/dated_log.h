#pragma once

// From now on each line of the log begins with its time, in UTC: for programs that run for months.
void dateLog();
