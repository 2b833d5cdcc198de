#pragma once

// Makes each line of the log begin with the date and time in UTC. For servers, which run for months.
void addDatesToLog();
