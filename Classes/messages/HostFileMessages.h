#pragma once

#include "net/Message.h"

// From the download threads: a file on its way to the disk. Queued as an object, never as bytes.
struct MsgLoadingFile : Message<MsgLoadingFile, 10011> {
    enum LOADING_STATE : int32_t { LS_PROGRESS = 1, LS_FINISHED = 2, LS_FAILED = 3 };

    std::string fileId;
    int32_t state = 0;  // LOADING_STATE
    int32_t downloaded = 0;
    int32_t total = 0;       // -1 when unknown
    int32_t resultCode = 0;  // 0 success

    void body(auto& wire) { wire(fileId, state, downloaded, total, resultCode); }
};

// From the download threads: an answer kept in memory. Queued as an object, never as bytes: a frame could hold neither
// its size nor its zeros.
struct MsgLoadingData : Message<MsgLoadingData, 10012> {
    std::string fileId;
    std::string url;
    std::string data;
    int32_t state = 0;  // MsgLoadingFile::LOADING_STATE
    int32_t downloaded = 0;
    int32_t total = 0;       // -1 when unknown
    int32_t resultCode = 0;  // 0 success

    void body(auto& wire) { wire(fileId, url, data, state, downloaded, total, resultCode); }
};

// To the host: a package with sounds is in use.
struct MsgAddAssets : Message<MsgAddAssets, 10013> {
    std::string packagePath;

    void body(auto& wire) { wire(packagePath); }
};

// To the host: download a picture.
struct MsgRequestLoaderFile : Message<MsgRequestLoaderFile, 10042> {
    std::string fileId;
    std::string url;
    std::string localPath;

    void body(auto& wire) { wire(fileId, url, localPath); }
};

// The host reports on a MsgRequestLoaderFile.
struct MsgFileLoaderProgressInfo : Message<MsgFileLoaderProgressInfo, 10043> {
    std::string fileId;
    int32_t downloaded = 0;
    int32_t total = 0;
    int32_t kind = 1;   // 1 a file; there is no other
    int32_t state = 1;  // 1 finished, 2 failed

    void body(auto& wire) { wire(fileId, downloaded, total, kind, state); }
};

// To the host's downloader, on hosts that load over HTTPS for the game.
struct MsgNativeLoaderRequest : Message<MsgNativeLoaderRequest, 10045> {
    int32_t requestId = 0;
    std::string fileId;
    std::string url;
    bool isFile = false;  // into localPath, or into memory
    std::string localPath;

    void body(auto& wire) { wire(requestId, fileId, url, isFile, localPath); }
};

// The host is done with a MsgNativeLoaderRequest.
struct MsgNativeLoaderResponse : Message<MsgNativeLoaderResponse, 10046> {
    int32_t requestId = 0;

    void body(auto& wire) { wire(requestId); }
};

using HostFileMessages = MessageList<MsgLoadingFile, MsgLoadingData, MsgAddAssets, MsgRequestLoaderFile,
                                     MsgFileLoaderProgressInfo, MsgNativeLoaderRequest, MsgNativeLoaderResponse>;
