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
# Their handler has an OpenRequest for each.
FREE_THEMSELVES = {
    "MsgBoostCancelReq", "MsgItemUseReq", "MsgGiveQvaPushReward", "MsgPlayerInfoRequest", "MsgRequestMarketInfo",
    "MsgTournamentsQueryInfoReq",
}
# Nothing waits for the answer to these, or it can be asked for again at any time.
HOLDS_NOBODY = {
    "MsgPing",  # the heartbeat counts its silence itself
    "MsgQueryRankListInfo", "MsgPvpHistory", "MsgTournamentGiftInfo", "MsgEarnCoinsStateReq", "MsgQueryDoubleBuffCfg",
    "MsgIntegralAwardInfo", "MsgShowDailyPvpRank", "MsgDailyPvpRankAwardRule", "MsgHisDailyPvpRankAward",
    # The server knows which gifts were claimed, so that none comes twice.
    "MsgEarnCoinsReq", "MsgGiveTask", "MsgCollectGiftsReq", "MsgTournamentGift", "MsgChargeGiftReq", "MsgGiveTypeGift",
    "MsgGiveIntegralAward", "MsgGiftReq",
    "MsgPlantHarvest", "MsgOpenPushWindow", "MsgGivePushRewardInfo", "MsgGiveRewardRequest",
    "MsgGiveDailyPvpRankAward", "MsgPvpQuitRoom",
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


def find_left_out(headers):
    """Fields that the body of their message doesn't name: they never get to the other end."""
    structs = []
    for line in re.sub(r"//.*", "", headers).splitlines():
        if struct := re.match(r" *struct (\w+).*{$", line):
            structs.append((struct[1], [], []))
        elif structs and re.fullmatch(r" *};", line):
            name, fields, body = structs.pop()
            yield from (f"{name}::{field}" for field in fields if body and not re.search(rf"\b{field}\b", "".join(body)))
        elif structs and (field := re.fullmatch(r" +(?! |using|return|static|if)[\w:<>, ]+ (\w+)(?: = [^;()]+)?; *", line)):
            structs[-1][1].append(field[1])
        elif structs:
            structs[-1][2].append(line)


def find_unguarded(requests):
    """What becomes of the player when a request isn't answered must be decided for each."""
    watched = set(re.findall(r"(?:answeredBy|owes)<(Msg\w+)", read("Classes/modules/mise", ".cpp")))
    has_open_request = set()
    for path in (ROOT / "Classes/modules").rglob("*.cpp"):
        header = path.with_suffix(".h")
        if header.exists() and re.search(r"\bOpenRequest\b", header.read_text()):
            has_open_request |= find_made(path.read_text())
    return requests - watched - (FREE_THEMSELVES & has_open_request) - HOLDS_NOBODY - ONLY_TOLD


def find_problems():
    for field in find_left_out(read("Classes/messages", ".h")):
        yield f"{field} is not on the wire"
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
    for name in sorted(find_unguarded({name for name in sent if ids[name] < FIRST_HOST_ID})):
        yield f"{name} may hold the player for good: it needs the AnswerWatch, or an OpenRequest and " \
              "its name in FREE_THEMSELVES, or its name in HOLDS_NOBODY"

    # Pages that are only shown in the host's browser have their whole address in the configuration.
    for page in sorted(set(re.findall(r'"(?:%s)?/?((?:public|api)/[\w/.]+|\w+\.php)', game + host))):
        if f'"/{page}"' not in server:
            yield f"the page {page} is not served"


if __name__ == "__main__":
    problems = list(find_problems())
    print("\n".join(problems))
    sys.exit(bool(problems))
