#pragma once

// From now on, each line of the log begins with the date and time (UTC): for servers, which run for months.
void dateLog();
