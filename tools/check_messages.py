#!/usr/bin/env python3
"""Lists both ends of the protocol, and names what one end says and the other doesn't hear."""
import pathlib
import re
import sys

ROOT = pathlib.Path(__file__).resolve().parent.parent
FIRST_HOST_ID = 10000

# Known to the protocol, and of no use to the game.
UNUSED = {
    "MsgUserLoginOtherPlace", "MsgMiniGameRespinCount", "MsgDailyGiftInit", "MsgRankListReward", "MsgRewardNotify",
    "MsgClientVersionInfo", "MsgFirstLoginPerDay", "MsgGivePushRewardInfoRet", "MsgRequestRankInfo",
    "MsgRequestRankInfoRet", "MsgTerminateApp",
}
# Nobody waits for an answer to these.
ONLY_TOLD = {
    "MsgLog", "MsgAddAssets", "MsgPlatformNotifyFirstLogin", "MsgPlatformNotifyLoginDay", "MsgShowLoading",
    "MsgConnectTapjoy", "MsgDay2Retention",
    "MsgNativeLoaderRequest",  # only for hosts that download for the game, which the desktop's doesn't
}


def read(folder, *suffixes, without=None):
    files = (path for path in sorted((ROOT / folder).rglob("*")) if path.suffix in suffixes)
    return "\n".join(path.read_text() for path in files if without not in path.parts)


def find_made(source):
    """The messages of which this source makes an object."""
    return set(re.findall(r"\b(Msg\w+)(?: [a-z]\w*[;({]|\(\)|\{\})", source) +
               re.findall(r"\b(?:send|answerWith|request|new )\w*<?(Msg\w+)", source))


def find_heard(source):
    heard = set()
    for handler, method in re.findall(r"subscribe\(&(\w+)::(\w+)\)", source):
        parameter = rf"{method}\((?:const )?(Msg\w+)\s*[&*]"
        heard.update(re.findall(rf"{handler}::{parameter}", source) or re.findall(rf" {parameter}", source))
    return heard


def find_problems():
    ids = {name: int(id) for name, id in re.findall(r"struct (\w+)\s*:\s*Message<\1, (\d+)>", read("Classes", ".h"))}
    game = read("Classes", ".h", ".cpp", without="messages") + read("proj.android/jni", ".cpp")
    server = read("server", ".h", ".cpp")
    host = read("proj.android/src", ".java")

    heard = find_heard(game)
    sent = find_made(game) & ids.keys() - heard
    answered = set(re.findall(r"\banswer(?:Player)?<(Msg\w+)>", server))
    host_answers = {int(id) for id in re.findall(r"Map\.entry\((\d+), \w+::", host)}
    host_says = {int(id) for id in re.findall(r"new Answer\((\d+)\)", host)}
    answered |= {name for name, id in ids.items() if id in host_answers}
    said = (find_made(server) & ids.keys()) | {name for name, id in ids.items() if id in host_says}

    for name in sorted(ids.keys() - heard - sent - UNUSED):
        yield f"{name} is neither heard nor sent by the game"
    for name in sorted(said - heard - UNUSED):
        yield f"{name} comes to the game, and no handler hears it"
    for name in sorted(sent - answered - ONLY_TOLD):
        yield f"{name} is not answered by the {'host' if ids[name] >= FIRST_HOST_ID else 'server'}"

    # Pages that are only shown in the host's browser have their whole address in the configuration.
    for page in sorted(set(re.findall(r'"(?:%s)?/?((?:public|api)/[\w/.]+|\w+\.php)', game + host))):
        if f'"/{page}"' not in server:
            yield f"the page {page} is not served"


if __name__ == "__main__":
    problems = list(find_problems())
    print("\n".join(problems))
    sys.exit(bool(problems))
