#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

// Messages to and from the host application, one frame in each byte array.

void sendDataToJava(int size, const void* bytes);
void sendGameIdToJava(const std::string& gameId);

// Queues the message of a frame that the host hands over. From any thread.
void receiveHostFrame(const void* bytes, int size);

// Who gets the frames in a program without a Java host; an empty function ends it.
void setHostSubstitute(std::function<void(const std::vector<uint8_t>& frame)> receiver);
