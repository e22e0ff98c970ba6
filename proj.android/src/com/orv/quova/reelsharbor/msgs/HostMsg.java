package com.orv.quova.reelsharbor.msgs;

import java.nio.BufferUnderflowException;
import java.nio.ByteBuffer;
import java.nio.ByteOrder;
import java.nio.charset.StandardCharsets;
import java.util.LinkedHashMap;
import java.util.Map;

/** A message of the library, its fields by name. */
public final class HostMsg {
    // Name and fields in the order of the wire. int and byte are numbers, all else is text: "secret" never gets into
    // the log, and a "url" only without its query, where tokens stand.
    private static final Map<Integer, String> LAYOUTS = Map.ofEntries(
            Map.entry(10001, "MsgPlatformLoginRequest platform:int loginFlags:int"),
            Map.entry(10003, "MsgPlatformFriendsRequest platform:int accountId:text"),
            Map.entry(10005, "MsgPlatformBindRequest platform:int accountId:text accessToken:secret"),
            Map.entry(10013, "MsgAddAssets packagePath:text"),
            Map.entry(10015, "MsgBillingRequest productId:text"),
            Map.entry(10017, "MsgUpdateRequest url:url"),
            Map.entry(10023, "MsgShowView url:url"),
            Map.entry(10025, "MsgPlatformNotifyFirstLogin value:int"),
            Map.entry(10026, "MsgPlatformNotifyLoginDay value:int"),
            Map.entry(10027, "MsgShowLoading mode:int"),
            Map.entry(10029, "MsgRoleInfo kind:int accountId:text notificationsOn:byte userId:text paymentKey:secret"),
            Map.entry(10033, "MsgRestore"),
            Map.entry(10034, "MsgShowOffers"),
            Map.entry(10035, "MsgConnectTapjoy userId:text"),
            Map.entry(10036, "MsgStartActivity url:url"),
            Map.entry(10038, "MsgSendEmail address:text subject:text body:text"),
            Map.entry(10040, "MsgGetTargetAppInfo appSign:text requestType:int index:int"),
            Map.entry(10042, "MsgRequestLoaderFile fileId:text url:url localPath:text"),
            Map.entry(10044, "MsgOpenTheApplication appSign:text"),
            Map.entry(10045, "MsgNativeLoaderRequest requestId:int fileId:text url:url isFile:byte localPath:text"),
            Map.entry(10047, "MsgNativeWebRechage accountId:text userId:text accessToken:secret gameId:text pageType:int"),
            Map.entry(10048, "MsgTerminateApp"),
            Map.entry(10049, "MsgDay2Retention"),
            Map.entry(10050, "MsgColletDeviceInfoRequest gameId:text"));

    public final int id;
    private final Map<String, Object> fields = new LinkedHashMap<>();
    private final StringBuilder description = new StringBuilder();

    HostMsg(byte[] frame) {
        ByteBuffer wire = ByteBuffer.wrap(frame).order(ByteOrder.LITTLE_ENDIAN);
        int length = Short.toUnsignedInt(wire.getShort());
        if (length != frame.length) throw new BufferUnderflowException();
        id = Short.toUnsignedInt(wire.getShort());
        String[] layout = LAYOUTS.getOrDefault(id, "unknown").split(" ");
        description.append(id).append(' ').append(layout[0]);
        for (int i = 1; i < layout.length; i++) {
            String[] field = layout[i].split(":");
            readField(wire, field[0], field[1]);
        }
    }

    private void readField(ByteBuffer wire, String name, String kind) {
        Object value = switch (kind) {
            case "int" -> wire.getInt();
            case "byte" -> (int) wire.get();
            default -> readText(wire);
        };
        fields.put(name, value);
        Object shown = switch (kind) {
            case "secret" -> "...";
            case "url" -> ((String) value).replaceFirst("\\?.*", "");
            default -> value;
        };
        description.append(' ').append(name).append('=').append(shown);
    }

    private static String readText(ByteBuffer wire) {
        int length = wire.getInt();
        if (length < 0 || length > wire.remaining()) throw new BufferUnderflowException();
        byte[] bytes = new byte[length];
        wire.get(bytes);
        return new String(bytes, StandardCharsets.UTF_8);
    }

    public int number(String field) {
        return (Integer) fields.get(field);
    }

    public String text(String field) {
        return (String) fields.get(field);
    }

    @Override
    public String toString() {
        return description.toString();
    }
}
