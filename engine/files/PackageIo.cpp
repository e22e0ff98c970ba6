/*
 * Gives PhysicsFS read-only streams over a regular file or over bytes held in memory. Both openers
 * obtain a descriptor and hand it to wrap, which ties it to the callbacks; from then on
 * closePackage is what closes it. Reads go through pread at a position kept per stream, so the
 * offset that duplicated descriptors share plays no part.
 */
#include "engine/files/PackageIo.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>

namespace engine {
namespace {

// Duplicates share the descriptor's file but never its position: PhysicsFS reads several of them at the same time.
struct Package {
    int descriptor;
    PHYSFS_uint64 size;
    PHYSFS_uint64 position = 0;
};

Package* of(PHYSFS_Io* io) { return static_cast<Package*>(io->opaque); }

// Reads until length is reached or the file ends: asked for 100 bytes at 950 of 1000, the first
// pass gets 50, the second 0, and 50 is returned.
PHYSFS_sint64 readPackage(PHYSFS_Io* io, void* buffer, PHYSFS_uint64 length) {
    Package* package = of(io);
    PHYSFS_uint64 done = 0;
    while (done < length) {
        const ssize_t count = pread(package->descriptor, static_cast<char*>(buffer) + done, length - done,
                                    static_cast<off_t>(package->position));
        if (count < 0 && errno == EINTR) continue;
        // An error after some bytes were read ends the loop with the shorter count instead, since
        // position has already moved past those bytes.
        if (count < 0 && done == 0) {
            PHYSFS_setErrorCode(PHYSFS_ERR_IO);
            return -1;
        }
        if (count <= 0) break;
        done += static_cast<PHYSFS_uint64>(count);
        package->position += static_cast<PHYSFS_uint64>(count);
    }
    return static_cast<PHYSFS_sint64>(done);
}

int seekPackage(PHYSFS_Io* io, PHYSFS_uint64 offset) {
    // An offset equal to size is valid: it is the end, not past it.
    if (offset > of(io)->size) {
        PHYSFS_setErrorCode(PHYSFS_ERR_PAST_EOF);
        return 0;
    }
    of(io)->position = offset;
    return 1;
}

PHYSFS_sint64 tellPackage(PHYSFS_Io* io) { return static_cast<PHYSFS_sint64>(of(io)->position); }

PHYSFS_sint64 getPackageLength(PHYSFS_Io* io) { return static_cast<PHYSFS_sint64>(of(io)->size); }

int flushPackage(PHYSFS_Io*) { return 1; }

void closePackage(PHYSFS_Io* io) {
    close(of(io)->descriptor);
    delete of(io);
    delete io;
}

PHYSFS_Io* wrap(int descriptor, PHYSFS_uint64 size);

PHYSFS_Io* duplicatePackage(PHYSFS_Io* io) {
    // With a descriptor of its own, either stream can be closed first. The new one starts at
    // position 0, not where io stands.
    const int descriptor = fcntl(of(io)->descriptor, F_DUPFD_CLOEXEC, 0);
    if (descriptor < 0) {
        PHYSFS_setErrorCode(PHYSFS_ERR_IO);
        return nullptr;
    }
    return wrap(descriptor, of(io)->size);
}

PHYSFS_Io* wrap(int descriptor, PHYSFS_uint64 size) {
    return new PHYSFS_Io{0,
                         new Package{descriptor, size},
                         readPackage,
                         nullptr,
                         seekPackage,
                         tellPackage,
                         getPackageLength,
                         duplicatePackage,
                         flushPackage,
                         closePackage};
}

}  // namespace

PHYSFS_Io* openPackage(const std::string& path) {
    // O_NONBLOCK keeps open from waiting for a writer on a named pipe, which S_ISREG then turns
    // away, as it does folders.
    const int descriptor = open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);
    if (descriptor < 0) return nullptr;
    struct stat status {};
    if (fstat(descriptor, &status) != 0 || !S_ISREG(status.st_mode)) {
        close(descriptor);
        return nullptr;
    }
    return wrap(descriptor, static_cast<PHYSFS_uint64>(status.st_size));
}

PHYSFS_Io* openPackageOf(const std::string& bytes) {
    const int descriptor = memfd_create("package", MFD_CLOEXEC);
    if (descriptor < 0) return nullptr;
    // write may take only a part; an interrupted call counts as 0 bytes and is repeated. The file
    // offset ends up behind the data, which pread ignores.
    for (size_t done = 0; done < bytes.size();) {
        const ssize_t count = write(descriptor, bytes.data() + done, bytes.size() - done);
        if (count < 0 && errno != EINTR) {
            close(descriptor);
            return nullptr;
        }
        done += static_cast<size_t>(std::max<ssize_t>(count, 0));
    }
    return wrap(descriptor, bytes.size());
}

}  // namespace engine
