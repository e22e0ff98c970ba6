/*
 * Parses patch lists, saves and reloads them, and checks which entries survive good, broken and
 * foreign input. PatchFilesInfo is a single list; PatchFileMgr keeps the device's own list and
 * writes it on terminate.
 */
#include "loader/PatchFileMgr.h"
#include "loader/PatchFilesInfo.h"
#include "tests/support/LoaderFixture.h"

class PatchLists : public LoaderFixture {};

TEST_F(PatchLists, AreReadAndWritten) {
    PatchFilesInfo list;
    // The name of the root doesn't matter, and of two entries with the same id the later one
    // counts, here bb.
    EXPECT_TRUE(list.parsePatchFile(R"(<?xml version="1.0"?>
        <Anything>
          <PatchList redir="one"><Patch md5="aa" file_id="a.zip" size="12" unzipped="yes"/></PatchList>
          <PatchList redir="two"><Patch md5="old" file_id="b &amp; c.zip"/><Patch md5="bb" file_id="b &amp; c.zip"/></PatchList>
        </Anything>)"));
    std::string url;
    EXPECT_TRUE(list.getFileUrl(url, "a.zip"));
    EXPECT_EQ(url, Config::get().RESOURCE_SERVER + "one/a.zip");
    EXPECT_TRUE(list.getFileUrl(url, "b & c.zip"));
    EXPECT_EQ(url, Config::get().RESOURCE_SERVER + "two/b & c.zip");
    EXPECT_FALSE(list.getFileUrl(url, "none.zip"));

    ASSERT_TRUE(list.saveToFile(localPath("list.xml")));
    PatchFilesInfo read;
    ASSERT_TRUE(read.loadFromXmlFile(localPath("list.xml")));
    EXPECT_EQ(read.getFileInfo("a.zip").size, 12u);
    EXPECT_TRUE(read.getFileInfo("a.zip").unzipped);
    EXPECT_EQ(read.getFileMd5("b & c.zip"), "bb");
    // The folder serves only to build addresses and isn't saved.
    EXPECT_EQ(read.getFileInfo("a.zip").redir, "");
}

TEST_F(PatchLists, KeepWhatStandsBeforeAnError) {
    PatchFilesInfo list;
    // The second entry has no file_id, so parsing fails there but keeps a.zip.
    EXPECT_FALSE(list.parsePatchFile("<R><PatchList><Patch md5='1' file_id='a.zip'/><Patch md5='2'/></PatchList></R>"));
    EXPECT_TRUE(list.isFileExist("a.zip"));
    EXPECT_FALSE(list.parsePatchFile("<html>not found"));
    // Each parse starts from an empty list, even one that fails.
    EXPECT_FALSE(list.isFileExist("a.zip"));
    // Well-formed, but a page without any patch list is no success either.
    EXPECT_FALSE(list.parsePatchFile("<html><body>Log in to this network</body></html>"));
}

TEST_F(PatchLists, OfTheDeviceAreNotWrittenByAStartThatNeverReadThem) {
    auto* lists = PatchFileMgr::getInstance();
    // Ends the fixture's own start first, so the terminate below belongs to a manager that has
    // read nothing.
    lists->terminate();
    const std::string path = localPath(PatchFileMgr::LOCAL_PATCH_FILE_LIST);
    const std::string installed = "<Root><PatchList><Patch md5='1' file_id='a.zip'/></PatchList></Root>";
    // The temporary stream closes at the end of this statement, so the file is complete before
    // terminate runs.
    std::ofstream(path) << installed;
    lists->terminate();
    EXPECT_EQ(contentOf(path), installed);
}
