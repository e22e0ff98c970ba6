#pragma once

#include <string>

// Where the server finds what it serves. No path ends in "/".
std::string getPackageFolder();
std::string getDownloadFolder();  // what the packages are made of
std::string getCertificateFolder();
std::string getFileFolder();  // whatever lies there is served as it is
