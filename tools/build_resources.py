#!/usr/bin/python3
"""Turns the sources below resources/ into the tree that the game reads, and its folders into packages.

    build_resources.py SOURCES BUILD_FOLDER

What becomes what is said in docs/resources.md. Only what changed is made again.
"""
import concurrent.futures
import hashlib
import io
import json
import os
import re
import shlex
import shutil
import struct
import subprocess
import sys
import threading
import zipfile
import zlib
from pathlib import Path
from xml.sax.saxutils import quoteattr

from PIL import Image, ImageChops, ImageDraw, ImageFont

import tunes

ATLAS_SIZE = 2048
# What doesn't ship with the game: only the server brings it. Theme 34 stands in for a theme that is missing.
DOWNLOADED = re.compile(r"theme(?!34)\d+.*|portraits|posters|slot_dailypvp_ui")
# A piece of so many pixels gets a picture of its own: a sheet is decoded whole, within a frame, for whichever piece is shown.
LARGE_PIECE = 60_000
FONT_FOLDERS = ["/usr/share/fonts/truetype", "/usr/share/fonts-droid-fallback/truetype"]


class Problem(Exception):
    pass


def remembered(recipe, make):
    """What came of the same recipe before, in any build on this machine."""
    folder = Path(os.environ.get("XDG_CACHE_HOME", Path.home() / ".cache")) / "reelharbor"
    path = folder / hashlib.sha1(recipe).hexdigest()
    if path.exists():
        return path.read_bytes()
    content = make()
    folder.mkdir(parents=True, exist_ok=True)
    new = path.with_suffix(f".{os.getpid()}-{threading.get_ident()}")
    new.write_bytes(content)
    new.rename(path)
    return content


# ---- drawings ------------------------------------------------------------------------------------------------------


class Artist:
    """Renders SVG texts. Each may use the gradients, filters and symbols of art/defs.svg, and a template is filled with
    values: {w} is one, {w=60} has a default, {= w - 8 } is reckoned."""

    def __init__(self, folder):
        self.folder = folder
        defs = "".join(path.read_text() for path in sorted(folder.rglob("defs.svg")))
        self.elements = {}
        for match in re.finditer(r"<(\w+) id=\"(\w+)\"", defs):
            # An element of the first level begins a line and ends with its own tag at the end of one.
            if defs[match.start() - 1] == "\n":
                tag, name = match.groups()
                end = re.compile(rf"</{tag}>\n").search(defs, match.start())
                if name in self.elements:
                    raise Problem(f"{name} is defined twice below {folder}")
                self.elements[name] = defs[match.start():end.end()]

    def fill(self, text, values):
        names = dict(values)
        for name, default in re.findall(r"\{(\w+)=([^{}]*)\}", text):
            names.setdefault(name, default)
        numbers = {name: float(value) if re.fullmatch(r"-?\d+(\.\d+)?", value) else value for name, value in names.items()}

        def replace(match):
            word = match.group(1)
            if word.startswith("="):
                result = eval(word[1:], {"__builtins__": {}, "min": min, "max": max, "round": round}, numbers)
                return f"{result:g}" if isinstance(result, float) else str(result)
            name = word.split("=", 1)[0]
            if name not in names:
                raise Problem(f"no value for {{{name}}}")
            return names[name]

        return re.sub(r"\{([^{}\s][^{}]*)\}", replace, text)

    def render(self, text):
        tag = re.search(r"<svg\b[^>]*>", text)
        if not tag:
            raise Problem("no <svg>")
        text = text[:tag.end()] + self.needed_defs(text) + text[tag.end():]

        def convert():
            run = subprocess.run(["rsvg-convert", "--format=png"], input=text.encode(), capture_output=True)
            if run.returncode:
                raise Problem(run.stderr.decode().strip())
            return run.stdout

        return Image.open(io.BytesIO(remembered(text.encode(), convert))).convert("RGBA")

    def needed_defs(self, text):
        """Only what the drawing refers to, so that it stays the same when others get something new."""
        needed, rest = {}, [text]
        while rest:
            for name in re.findall(r"""url\(#(\w+)\)|href=["']#(\w+)["']""", rest.pop()):
                name = name[0] or name[1]
                if name in self.elements and name not in needed:
                    needed[name] = self.elements[name]
                    rest.append(needed[name])
        return "<defs>" + "".join(needed[name] for name in sorted(needed)) + "</defs>"

    def sources_of(self, path):
        """What else goes into a drawing, or into the drawings of a list."""
        if path.suffix == ".xml":
            return self.compose(path)
        if path.suffix not in (".svg", ".txt"):
            return b""
        texts = [path.read_text()]
        if path.suffix == ".txt":
            templates = {self.folder / f"{name}.svg" for name in re.findall(r"^\S+[ \t]+([\w/]+)", texts[0], re.MULTILINE)}
            texts += [template.read_text() for template in sorted(templates) if template.exists()]
        text = "".join(texts)
        # A value of a list may name an element as well.
        named = "".join(f"url(#{word})" for word in set(re.findall(r"\w+", text)) if word in self.elements)
        return (text + self.needed_defs(named)).encode()

    def compose(self, path, values=None):
        """A layout in which every <Use part="NAME" key="value"/> has given way to the template NAME.xml."""
        def use(match):
            given = dict(re.findall(r'(\w+)="([^"]*)"', match.group(1).decode()))
            part = self.folder / f"{given.get('part')}.xml"
            if not part.exists():
                raise Problem(f"{path}: no part {given.get('part')}")
            return self.compose(part, given)

        text = path.read_bytes()
        if values is not None:
            text = self.fill(re.sub(r"<!--.*?-->", "", text.decode(), flags=re.DOTALL), values).strip().encode()
        return re.sub(rb'<Use((?:\s+\w+="[^"]*")*)\s*/>', use, text)

    def load(self, path, values=()):
        try:
            text = path.read_text()
            return self.render(self.fill(text, values) if values or path.is_relative_to(self.folder) else text)
        except Problem as problem:
            raise Problem(f"{path}: {problem}")


def pack(pictures, size=ATLAS_SIZE, border=2):
    """Places pictures in as few sheets as it needs: [(sheet, {name: (x, y)})]. Edges are repeated around each, so that
    stretching one never shows its neighbour."""
    sheets = []
    rest = sorted(pictures, key=lambda name: (-pictures[name].height, -pictures[name].width, name))
    while rest:
        places, left_over, x, y, row = {}, [], 0, 0, 0
        area = sum((pictures[name].width + 2 * border) * (pictures[name].height + 2 * border) for name in rest)
        widest = max(pictures[name].width for name in rest) + 2 * border
        width = 64
        while width < size and (width < widest or width * width < area * 1.1):
            width *= 2
        for name in rest:
            picture = pictures[name]
            w, h = picture.width + 2 * border, picture.height + 2 * border
            if x + w > width:
                x, y, row = 0, y + row, 0
            if y + h > size:
                left_over.append(name)
                continue
            places[name] = (x + border, y + border)
            x, row = x + w, max(row, h)
        if not places:
            raise Problem(f"{rest[0]} does not fit a sheet")
        height = max(places[name][1] + pictures[name].height + border for name in places)
        sheet = Image.new("RGBA", (width, height))
        for name, (px, py) in places.items():
            picture = pictures[name]
            for dx, dy in [(-1, 0), (1, 0), (0, -1), (0, 1), (0, 0)]:
                sheet.paste(picture, (px + dx, py + dy))
        sheets.append((sheet, places))
        rest = left_over
    return sheets


def png(image):
    """With unfiltered rows, which PIL doesn't offer: undoing filters is half of the time that the game takes to decode a
    picture."""
    pixels, row = image.convert("RGBA").tobytes(), 4 * image.width

    def chunk(kind, content):
        return struct.pack(">I", len(content)) + kind + content + struct.pack(">I", zlib.crc32(kind + content))

    def encode():
        header = struct.pack(">IIBBBBB", *image.size, 8, 6, 0, 0, 0)  # eight bits each of red, green, blue and alpha
        rows = b"".join(b"\0" + pixels[start:start + row] for start in range(0, len(pixels), row))
        return b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", header) + chunk(b"IDAT", zlib.compress(rows)) + chunk(b"IEND", b"")

    return remembered(f"unfiltered {image.size}".encode() + pixels, encode)


# ---- what each kind of source becomes: {file name: bytes} -----------------------------------------------------------


def list_lines(path):
    for number, line in enumerate(path.read_text().splitlines(), 1):
        words = shlex.split(re.sub(r"^#.*|\s#\s.*", "", line))  # a colour may begin with #
        if words:
            yield number, words


def options(words):
    return dict(word.split("=", 1) for word in words if "=" in word)


def lists_of(folder, kind):
    """KIND.txt, and whatever lists there are below KIND/."""
    return [path for path in [folder / f"{kind}.txt"] if path.exists()] + sorted((folder / kind).rglob("*.txt"))


def build_pieces(artist, folder):
    """The drawings below pieces/, and the lines `id template key=value ...` of pieces.txt and of the lists below pieces/:
    pictures, and the list of the pieces. What lies in one folder is packed together."""
    jobs, groups = {}, {}

    def add(name, source, job):
        if name in jobs:
            raise Problem(f"{source}: there is a piece {name} already")
        jobs[name] = job
        groups[name] = source.parent.name if source.parent.parent.name == "pieces" else "pieces"

    for path in sorted((folder / "pieces").rglob("*.svg")):
        add(path.stem, path, (path, {}))
    for path in lists_of(folder, "pieces"):
        for number, words in list_lines(path):
            if len(words) < 2:
                raise Problem(f"{path}:{number}: an id and a template are wanted")
            add(words[0], path, (artist.folder / f"{words[1]}.svg", options(words[2:])))
    with concurrent.futures.ThreadPoolExecutor() as pool:
        drawn = dict(zip(jobs, pool.map(lambda job: artist.load(*job), jobs.values())))

    files, images, pieces = {}, [], []
    large = {name: picture for name, picture in drawn.items() if picture.width * picture.height >= LARGE_PIECE}
    sheets = [(picture, {name: (0, 0)}, f"{name}.png") for name, picture in large.items()]
    for group in sorted(set(groups.values())):
        small = {name: picture for name, picture in drawn.items() if name not in large and groups[name] == group}
        sheets += [(sheet, places, f"{group}{index}.png") for index, (sheet, places) in enumerate(pack(small))]
    for sheet, places, file_name in sheets:
        files[file_name] = png(sheet)
        image_id = f"{folder.name}/{file_name}"
        images.append(f'    <Image id={quoteattr(image_id)} file_name="{file_name}" '
                      f'width="{sheet.width}" height="{sheet.height}"/>')
        for name, (x, y) in sorted(places.items()):
            pieces.append(f'    <Piece id={quoteattr(name)} image_id={quoteattr(image_id)} x="{x}" y="{y}" '
                          f'width="{drawn[name].width}" height="{drawn[name].height}"/>')
    files["ImagePieceList.xml"] = "\n".join(
        ["<Resources>", "  <ImageList>", *images, "  </ImageList>", "  <PieceList>", *pieces, "  </PieceList>", "</Resources>",
         ""]).encode()
    return files


def build_styles(artist, folder):
    """styles.txt, and the lists below styles/:
                    bitmap ID PIECE [down=PIECE] [hover=PIECE] [disabled=PIECE] [auto] [flip_x] [flip_y]
                    grid ID PIECE LEFT,TOP,RIGHT,BOTTOM [down=PIECE ...] [auto]      (edges that keep their size)
                    color ID RRGGBB [down=RRGGBB] [hover=RRGGBB] [disabled=RRGGBB]"""
    lists = {"bitmap": [], "grid": [], "color": []}
    sizes = {}
    piece_list = build_pieces_cached.get(str(folder))
    if piece_list:
        for name, width, height in re.findall(r'<Piece id="([^"]+)".*width="(\d+)" height="(\d+)"', piece_list):
            sizes[name] = (int(width), int(height))
    flags = {"auto": "auto_bitmap", "flip_x": "flip_x", "flip_y": "flip_y"}
    for path, number, words in [(path, *line) for path in lists_of(folder, "styles") for line in list_lines(path)]:
        kind, style, normal, given = words[0], words[1], words[2], options(words[3:])
        attributes = "".join(f' {flags[word]}="1"' for word in words[3:] if word in flags)
        states = {"normal": normal, **{state: given[state] for state in ("down", "hover", "disabled") if state in given}}
        if kind == "bitmap":
            body = "".join(f'<{state} piece_id="{piece}"/>' for state, piece in states.items())
            lists[kind].append(f'  <BitmapStyle id="{style}"{attributes}>{body}</BitmapStyle>')
        elif kind == "grid":
            left, top, right, bottom = (int(edge) for edge in words[3].split(","))
            body = ""
            for state, piece in states.items():
                if piece not in sizes:
                    raise Problem(f"{path}:{number}: no piece {piece} in this folder")
                width, height = sizes[piece]
                max_x, max_y = (width - right if left or right else 0), (height - bottom if top or bottom else 0)
                body += f'<{state} piece_id="{piece}" min_x="{left}" min_y="{top}" max_x="{max_x}" max_y="{max_y}"/>'
            lists[kind].append(f'  <NineGridStyle id="{style}"{attributes}>{body}</NineGridStyle>')
        elif kind == "color":
            body = "".join(f'<{state} value="{value}"/>' for state, value in states.items())
            lists[kind].append(f'  <ColorStyle id="{style}">{body}</ColorStyle>')
        else:
            raise Problem(f"{path}:{number}: {kind}?")
    names = {"bitmap": "BitmapStyleList.xml", "grid": "NineGridStyleList.xml", "color": "ColorStyleList.xml"}
    return {names[kind]: "\n".join(["<Styles>", *lines, "</Styles>", ""]).encode() for kind, lines in lists.items()}


build_pieces_cached = {}


def build_pictures(artist, path):
    """pictures.txt: `NAME TEMPLATE key=value ...` is the picture NAME.png."""
    jobs = [(words[0], artist.folder / f"{words[1]}.svg", options(words[2:])) for _, words in list_lines(path)]
    with concurrent.futures.ThreadPoolExecutor() as pool:
        drawn = pool.map(lambda job: artist.load(*job[1:]), jobs)
    return {f"{job[0]}.png": png(picture) for job, picture in zip(jobs, drawn)}


def build_sheet(artist, folder, name=None, prefix=""):
    """NAME.sheet/*.svg: one picture, and a sheet with a frame NAME_OF_SVG.png for each."""
    name = name or folder.stem
    drawn = {path.stem: artist.load(path) for path in sorted(folder.glob("*.svg"))}
    if (folder / "pieces.txt").exists():
        for _, words in list_lines(folder / "pieces.txt"):
            drawn[words[0]] = artist.load(artist.folder / f"{words[1]}.svg", options(words[2:]))
    if not drawn:
        raise Problem(f"{folder}: no drawings")
    sheets = pack(drawn)
    if len(sheets) > 1:
        raise Problem(f"{folder}: too much for one sheet")
    sheet, places = sheets[0]
    frames = [f'  <frame name="{prefix}{frame}.png" x="{x}" y="{y}" width="{drawn[frame].width}" height="{drawn[frame].height}"/>'
              for frame, (x, y) in sorted(places.items())]
    text = "\n".join([f'<sheet texture="{name}.png">', *frames, "</sheet>", ""])
    return {f"{name}.png": png(sheet), f"{name}.plist": text.encode()}, drawn


def build_clip(artist, folder):
    """NAME.clip/: a sheet, and clip.txt, which moves its pictures:

        movement play 60 loop          name, frames at 60 a second
          bone glow lamp z=1           bone, picture, drawing order
            0 scale=0.5 alpha=0        frame, and what is so from there on; in between it changes evenly
            30 scale=1 alpha=100 rot=45 x=10 y=-4 show=lamp_on
    """
    name = folder.stem
    prefix = f"{name}/"  # so that clips never take each other's pictures
    files, drawn = build_sheet(artist, folder, name, prefix)
    movements, bones = [], {}
    pivots = {picture: (0.5, 0.5) for picture in drawn}
    for number, words in list_lines(folder / "clip.txt"):
        where = f"{folder}/clip.txt:{number}"
        if words[0] == "pivot":  # pivot PICTURE X Y: fractions from its left and bottom edge
            pivots[words[1]] = (float(words[2]), float(words[3]))
        elif words[0] == "movement":
            movements.append({"name": words[1], "frames": int(words[2]), "loop": "loop" in words[3:], "bones": []})
        elif words[0] == "bone":
            if words[2] not in drawn:
                raise Problem(f"{where}: no picture {words[2]}")
            bone = bones.setdefault(words[1], {"pictures": []})
            state = {"x": "0", "y": "0", "sx": "1", "sy": "1", "rot": "0", "alpha": "100", "red": "100", "green": "100",
                     "blue": "100", "z": "0", "show": words[2]}
            state.update(options(words[3:]))
            movements[-1]["bones"].append({"name": words[1], "state": state, "keys": []})
            if words[2] not in bone["pictures"]:
                bone["pictures"].append(words[2])
        else:
            line = movements[-1]["bones"][-1]
            given = options(words[1:])
            if "scale" in given:
                given["sx"] = given["sy"] = given.pop("scale")
            line["state"] = {**line["state"], **given}
            show = line["state"]["show"]
            pictures = bones[line["name"]]["pictures"]
            if show != "none" and show not in drawn:
                raise Problem(f"{where}: no picture {show}")
            if show != "none" and show not in pictures:
                pictures.append(show)
            line["keys"].append((int(words[0]), dict(line["state"])))

    xml = ["<clip>", "  <TextureAtlas>"]
    for picture, image in sorted(drawn.items()):
        x, y = pivots[picture]
        xml.append(f'    <SubTexture name="{prefix}{picture}" width="{image.width}" height="{image.height}" '
                   f'pX="{x * image.width:g}" pY="{(1 - y) * image.height:g}"/>')
    xml += ["  </TextureAtlas>", "  <armatures>", f'    <armature name="{name}">']
    for bone, content in bones.items():
        displays = "".join(f'<d name="{prefix}{picture}"/>' for picture in content["pictures"])
        xml.append(f'      <b name="{bone}" x="0" y="0" z="0" kX="0" kY="0" cX="1" cY="1" alpha="100" red="100" green="100" '
                   f'blue="100">{displays}</b>')
    xml += ["    </armature>", "  </armatures>", "  <animations>", f'    <animation name="{name}">']
    for movement in movements:
        xml.append(f'      <mov name="{movement["name"]}" dr="{movement["frames"]}" lp="{int(movement["loop"])}">')
        for bone in movement["bones"]:
            xml.append(f'        <b name="{bone["name"]}" sc="1" dl="0">')
            keys = bone["keys"] or [(0, bone["state"])]
            if keys[0][0] > 0:
                keys.insert(0, (0, {**keys[0][1], "show": "none"}))
            for index, (frame, key) in enumerate(keys):
                end = keys[index + 1][0] if index + 1 < len(keys) else movement["frames"]
                pictures = bones[bone["name"]]["pictures"]
                display = -1 if key["show"] == "none" else pictures.index(key["show"])
                xml.append(f'          <f x="{key["x"]}" y="{-float(key["y"]):g}" z="{key["z"]}" cX="{key["sx"]}" cY="{key["sy"]}" '
                           f'kX="{key["rot"]}" kY="{key["rot"]}" alpha="{key["alpha"]}" red="{key["red"]}" green="{key["green"]}" '
                           f'blue="{key["blue"]}" dI="{display}" twE="0" dr="{max(end - frame, 0)}"/>')
            xml.append("        </b>")
        xml.append("      </mov>")
    xml += ["    </animation>", "  </animations>", "</clip>", ""]
    files[f"{name}.xml"] = "\n".join(xml).encode()
    return files


def find_font(name):
    for folder in FONT_FOLDERS:
        for path in sorted(Path(folder).rglob(f"{name}.ttf")):
            return path
    raise Problem(f"no font {name}")


def build_font(artist, path):
    """NAME.font: `key=value` words: font, size, chars, top and bottom colour of the fill, outline colour and width."""
    given = {}
    for _, words in list_lines(path):
        given.update(options(words))
    font = ImageFont.truetype(str(find_font(given["font"])), int(given["size"]))
    outline = int(given.get("width", "0"))
    top, bottom = (tuple(int(given[key][i:i + 2], 16) for i in (0, 2, 4)) for key in ("top", "bottom"))
    edge = tuple(int(given.get("outline", "000000")[i:i + 2], 16) for i in (0, 2, 4))
    ascent, descent = font.getmetrics()
    height = ascent + descent + 2 * outline
    drawn, advances = {}, {}
    for character in dict.fromkeys(given["chars"] + " "):
        advance = font.getlength(character)
        width = int(advance) + 2 * outline + 2
        mask = Image.new("L", (width, height))
        ImageDraw.Draw(mask).text((outline + 1, outline), character, font=font, fill=255)
        back = Image.new("L", (width, height))
        ImageDraw.Draw(back).text((outline + 1, outline), character, font=font, fill=255, stroke_width=outline, stroke_fill=255)
        fill = Image.new("RGBA", (1, height))
        for y in range(height):
            at = min(max((y - outline - ascent * 0.25) / (ascent * 0.75), 0), 1)
            fill.putpixel((0, y), tuple(round(a + (b - a) * at) for a, b in zip(top, bottom)) + (255,))
        glyph = Image.new("RGBA", (width, height), edge + (0,))
        glyph.paste(Image.new("RGBA", (width, height), edge + (255,)), mask=back)
        glyph.paste(fill.resize((width, height)), mask=mask)
        glyph.putalpha(ImageChops.lighter(mask, back))
        drawn[character], advances[character] = glyph, advance
    sheet, places = pack(drawn)[0]
    lines = [f"font lineHeight={ascent + descent} texture={path.stem}.png"]
    for character, (x, y) in sorted(places.items()):
        glyph = drawn[character]
        lines.append(f"glyph id={ord(character)} x={x} y={y} width={glyph.width} height={glyph.height} "
                     f"offsetX={-outline - 1} offsetY={-outline} advance={advances[character]:g}")
    return {f"{path.stem}.fnt": "\n".join(lines + [""]).encode(), f"{path.stem}.png": png(sheet)}


def build_sounds(artist, path):
    """sounds.txt: `NAME: what sox does to make it`, or `NAME: OPTIONS` and an indented line for each voice of a tune."""
    sounds = []
    for line in path.read_text().splitlines():
        line = line.split("# ")[0].rstrip()
        if line[:1].isspace() and sounds:
            sounds[-1][2].append(line.split())
        elif line and not line.startswith("#"):
            name, recipe = line.split(":", 1)
            sounds.append((name.strip(), shlex.split(recipe), []))

    def make(sound):
        name, recipe, voices = sound
        options = ["-C", "3", "-t", "ogg", "-"]
        try:
            if voices:
                tune = tunes.make_tune(dict(word.partition("=")[::2] for word in recipe), voices)
                run = subprocess.run(["sox", "-R", "-t", "wav", "-", *options], input=tunes.wave(tune), capture_output=True)
            else:
                run = subprocess.run(["sox", "-R", "-n", "-r", str(tunes.RATE), "-c", "1", *options, *recipe], capture_output=True)
        except ValueError as error:
            raise Problem(f"{path}: {name}: {error}")
        if run.returncode:
            raise Problem(f"{path}: {name}: {run.stderr.decode().strip()}")
        return run.stdout

    instruments = Path(tunes.__file__).read_bytes()

    def get(sound):
        return f"{sound[0]}.ogg", remembered(instruments + repr(sound[1:]).encode(), lambda: make(sound))

    with concurrent.futures.ThreadPoolExecutor() as pool:
        return dict(pool.map(get, sounds))


def build_catalogue(artist, path):
    run = subprocess.run(["msgfmt", "--endianness=little", "--no-hash", "-o", "-", str(path)], capture_output=True)
    if run.returncode:
        raise Problem(run.stderr.decode().strip())
    return {f"{path.stem}.mo": run.stdout}


def copy_fonts(artist, path):
    """fonts.txt: fonts of the system that ship with the game."""
    return {f"{words[0]}.ttf": find_font(words[0]).read_bytes() for _, words in list_lines(path)}


# ---- the tree ------------------------------------------------------------------------------------------------------


def find_jobs(sources):
    """(target folder, function, its argument, the files it reads)"""
    jobs = []
    for folder, names, files in os.walk(sources):
        folder = Path(folder)
        here = folder.relative_to(sources)
        if here == Path("."):
            names[:] = sorted(name for name in names if name != "art")
            continue
        for name in sorted(names):
            path = folder / name
            inside = sorted(path.glob("*"))
            if path.suffix == ".clip":
                jobs.append((here, build_clip, path, inside))
            elif path.suffix == ".sheet":
                jobs.append((here, lambda artist, path: build_sheet(artist, path)[0], path, inside))
        names[:] = sorted(name for name in names if Path(name).suffix not in (".clip", ".sheet") and name not in ("pieces", "styles"))
        pieces = sorted((folder / "pieces").rglob("*.svg")) + lists_of(folder, "pieces")
        if pieces:
            jobs.append((here, build_pieces, folder, pieces))
        if lists_of(folder, "styles"):
            jobs.append((here, build_styles, folder, lists_of(folder, "styles") + pieces))
        for name in sorted(files):
            path = folder / name
            if name == "pictures.txt":
                jobs.append((here, build_pictures, path, [path]))
            elif name == "sounds.txt":
                jobs.append((here, build_sounds, path, [path]))
            elif name == "fonts.txt":
                jobs.append((here, copy_fonts, path, [path]))
            elif path.suffix == ".font":
                jobs.append((here, build_font, path, [path]))
            elif path.suffix == ".po":
                jobs.append((here, build_catalogue, path, [path]))
            elif path.suffix == ".svg":
                jobs.append((here, lambda artist, path: {f"{path.stem}.png": png(artist.load(path))}, path, [path]))
            elif path.suffix == ".xml":
                jobs.append((here, lambda artist, path: {path.name: artist.compose(path)}, path, [path]))
            elif name not in ("pieces.txt", "styles.txt", "README.md"):
                jobs.append((here, lambda artist, path: {path.name: path.read_bytes()}, path, [path]))
    return jobs


def write_packages(trees, packages, changed):
    """One package a folder, the same bytes for the same content."""
    packages.mkdir(parents=True, exist_ok=True)
    folders = {path.name: tree for tree in trees for path in tree.iterdir() if any(map(Path.is_file, path.rglob("*")))}
    for package in packages.glob("*.zip"):
        if package.stem not in folders:
            package.unlink()
    for folder, output in sorted(folders.items()):
        package = packages / f"{folder}.zip"
        if package.exists() and folder not in changed:
            continue
        with zipfile.ZipFile(package, "w") as archive:
            for path in sorted((output / folder).rglob("*")):
                if path.is_file():
                    entry = zipfile.ZipInfo(str(path.relative_to(output)), (2020, 1, 1, 0, 0, 0))
                    stored = path.suffix in (".png", ".ogg")
                    archive.writestr(entry, path.read_bytes(), zipfile.ZIP_STORED if stored else zipfile.ZIP_DEFLATED)


def main():
    sources, build_folder = Path(sys.argv[1]), Path(sys.argv[2])
    shipped, downloaded = build_folder / "resources", build_folder / "downloads"

    def place(name):
        return (downloaded if DOWNLOADED.fullmatch(Path(name).parts[0]) else shipped) / name

    artist = Artist(sources / "art")
    state_file = build_folder / "resources.json"
    tool = hashlib.sha1(b"".join(path.read_bytes() for path in (Path(__file__), Path(tunes.__file__)))).hexdigest()
    state = json.loads(state_file.read_text()) if state_file.exists() else {}
    before = state["made"] if state.get("tool") == tool else {}  # another version may have put it elsewhere
    for tree in (shipped, downloaded):
        if not before:
            shutil.rmtree(tree, ignore_errors=True)
        tree.mkdir(parents=True, exist_ok=True)
    after, changed = {}, set()

    for here, build, argument, inputs in find_jobs(sources):
        digest = hashlib.sha1()
        for path in inputs:
            digest.update(str(path.relative_to(sources)).encode() + path.read_bytes())
            digest.update(artist.sources_of(path))
        key = f"{argument.relative_to(sources)}:{build.__name__ if build.__name__ != '<lambda>' else argument.suffix}"
        known = before.get(key)
        if known and known["digest"] == digest.hexdigest() and all(place(name).exists() for name in known["files"]):
            after[key] = known
        else:
            files = {str(here / name): content for name, content in build(artist, argument).items()}
            for name, content in files.items():
                target = place(name)
                target.parent.mkdir(parents=True, exist_ok=True)
                target.write_bytes(content)
            changed.add(here.parts[0])
            after[key] = {"digest": digest.hexdigest(), "files": sorted(files)}
        if build is build_pieces:
            build_pieces_cached[str(argument)] = place(here / "ImagePieceList.xml").read_text()

    wanted = {name for entry in after.values() for name in entry["files"]}
    for entry in before.values():
        for name in set(entry["files"]) - wanted:
            place(name).unlink(missing_ok=True)
            changed.add(Path(name).parts[0])
    state_file.write_text(json.dumps({"tool": tool, "made": after}, indent=1))
    write_packages((shipped, downloaded), build_folder / "packages", changed)


if __name__ == "__main__":
    try:
        main()
    except Problem as problem:
        sys.exit(f"resources: {problem}")
