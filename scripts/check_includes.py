#!/usr/bin/env python3
"""Checks that the folders of src/ include only what src/layers.txt allows, by the path from src/, and that their headers
stay cheap: what the schema files become costs each file that sees it up to 1.5 s, so sources include the one they need."""

import re
import sys
from pathlib import Path

SRC = Path(__file__).resolve().parent.parent / "src"
INCLUDE = re.compile(r'\s*#\s*include\s*([<"])([^>"]+)')
CHEAP_MESSAGES = re.compile(r"protocol/Consts\w*\.pb\.h")


def allowed_folders():
    """Maps each folder to those that it may include from."""
    allowed, below = {}, []
    for line in (SRC / "layers.txt").read_text().splitlines():
        if not line.startswith("#"):
            layer = line.split()
            allowed.update({folder: {folder, *below} for folder in layer})
            below += layer
    return allowed


def fault_of(bracket, included, path, allowed):
    folder = path.relative_to(SRC).parts[0]
    if path.suffix != ".cpp" and included.endswith(".pb.h") and not CHEAP_MESSAGES.fullmatch(included):
        return f"headers declare messages, and include protocol/Consts*.pb.h at most"
    if bracket == "<" and not (SRC / included).exists():
        return None  # a library's header
    target = included.split("/")[0]
    if target not in allowed or ".." in included:
        return f'write the path from src/, like "{folder}/Name.h"; headers of libraries stand in <>'
    if target not in allowed[folder]:
        return f"{folder} may not use {target}, which is not below it in src/layers.txt"
    return None


def main():
    allowed = allowed_folders()
    faults = 0
    for path in sorted(SRC.rglob("*")):
        if path.suffix not in (".h", ".cpp", ".inl"):
            continue
        if path.relative_to(SRC).parts[0] not in allowed:
            sys.exit(f"{path.relative_to(SRC.parent)}: its folder is missing in src/layers.txt")
        for number, line in enumerate(path.read_text().splitlines(), 1):
            include = INCLUDE.match(line)
            fault = include and fault_of(*include.groups(), path, allowed)
            if fault:
                print(f"{path.relative_to(SRC.parent)}:{number}: {line.strip()}: {fault}")
                faults += 1
    sys.exit(1 if faults else 0)


main()
