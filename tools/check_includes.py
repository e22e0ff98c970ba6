#!/usr/bin/env python3
"""Names every include that goes down the list of folders in the root CMakeLists.txt.

A folder includes only itself and what stands above it there.
"""

import pathlib
import re
import sys

ROOT = pathlib.Path(__file__).resolve().parent.parent

# What everybody may include, and why.
EXCEPTIONS = {
    "app/ReelHarbor.h": "modules end the game, and start it over",
}

INCLUDE = re.compile(r'^\s*#\s*include\s+"([^"]+)"', re.MULTILINE)


def folders_in_order():
    listed = re.findall(r"^add_(folder|folders_below)\((\S+)\)", (ROOT / "CMakeLists.txt").read_text(), re.MULTILINE)
    return [folder for _, folder in listed]


def folder_of(path, folders):
    """The place of the innermost listed folder that holds the file."""
    holding = [place for place, folder in enumerate(folders) if path.is_relative_to(ROOT / folder)]
    return max(holding, key=lambda place: len(folders[place]), default=None)


def included_file(name, source):
    for base in (source.parent, ROOT / "Classes", ROOT, ROOT / "proj.android/jni"):
        if (base / name).is_file():
            return (base / name).resolve()
    return None  # a library's, or made while building


def main():
    folders = folders_in_order()
    unused = set(EXCEPTIONS)
    wrong = []
    for source in sorted(path for folder in folders for path in (ROOT / folder).rglob("*")):
        if source.suffix not in (".h", ".cpp"):
            continue
        place = folder_of(source, folders)
        for name in INCLUDE.findall(source.read_text()):
            included = included_file(name, source)
            below = folder_of(included, folders) if included else None
            if below is None or below <= place:
                continue
            unused.discard(name)
            if name not in EXCEPTIONS:
                wrong.append(f"{source.relative_to(ROOT)} includes {name}, but {folders[place]} stands above {folders[below]}")
    wrong += [f"{name} needs no exception any more" for name in sorted(unused)]
    print("\n".join(wrong) or f"{len(folders)} folders in order")
    return 1 if wrong else 0


if __name__ == "__main__":
    sys.exit(main())
