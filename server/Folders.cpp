/*
 * Builds the paths from BUILD_FOLDER and SOURCE_FOLDER, which must be string literals to be
 * joined.
 */
#include "server/Folders.h"

std::string getPackageFolder() { return BUILD_FOLDER "/packages"; }
std::string getDownloadFolder() { return BUILD_FOLDER "/downloads"; }
std::string getCertificateFolder() { return BUILD_FOLDER "/certificates"; }
std::string getFileFolder() { return SOURCE_FOLDER "/files"; }
