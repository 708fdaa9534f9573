#pragma once
// Where a program finds what belongs to it.
#include <string>

// With content/, media/, packages/ and the modules: the build folder, or lib/eyes/ of an installed copy.
const std::string& programFolder();
bool installed();

// The checkout that the program was built in. Only for tools, and not once installed.
std::string sourceFolder();

// Below which programs keep what they store for this user.
std::string userFolder();

// The local server's certificate and accounts, and where it answers: each user has a server, and so a port,
// of their own.
std::string localServerFolder();
int localServerPort();

// An empty one in the machine's temporary place. No other process has or had it, not even one that was
// killed.
std::string newFolder(const std::string& name);
