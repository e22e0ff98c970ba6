package com.orv.quova.reelsharbor.msgs;

import com.orv.quova.reelsharbor.DataLayer;
import java.io.ByteArrayOutputStream;
import java.nio.ByteBuffer;
import java.nio.ByteOrder;
import java.nio.charset.StandardCharsets;

/** A message to the library: its fields in the order of the wire, then send(). */
public final class Answer {
    private final ByteArrayOutputStream body = new ByteArrayOutputStream();
    private final int id;

    public Answer(int id) {
        this.id = id;
    }

    public Answer number(int value) {
        body.writeBytes(ByteBuffer.allocate(4).order(ByteOrder.LITTLE_ENDIAN).putInt(value).array());
        return this;
    }

    public Answer text(String value) {
        byte[] bytes = value.getBytes(StandardCharsets.UTF_8);
        number(bytes.length);
        body.writeBytes(bytes);
        return this;
    }

    public void send() {
        int length = 4 + body.size();
        if (length > 0xFFFF) throw new IllegalStateException("message " + id + " is too long for a frame");
        ByteBuffer frame = ByteBuffer.allocate(length).order(ByteOrder.LITTLE_ENDIAN);
        frame.putShort((short) length).putShort((short) id).put(body.toByteArray());
        DataLayer.sendDataToCpp(frame.array());
    }
}
