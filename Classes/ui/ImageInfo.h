#pragma once

#include <string>

#include "engine/graphics/Texture.h"
#include "events/IEventDispatcher.h"

// An image file of the lists. Its texture is loaded when it is first drawn, and may be freed at any time.
class ImageInfo : public IEventDispatcher {
  public:
    ImageInfo(const std::string& id, const std::string& folder, const std::string& fileName, const Size& size);

    void copyFrom(const ImageInfo& image);  // a new definition; the next drawing loads the new file

    engine::Texture* getTexture();  // null when the file can't be loaded; asked again next time
    void reset();                   // frees the texture
    void setUsing(bool inUse) { m_using = inUse; }
    bool isUsing() const { return m_using; }  // since the mark was last taken away

    const std::string& getId() const { return m_id; }
    const std::string& getFolder() const { return m_folder; }
    const std::string& getPath() const { return m_path; }
    const Size& getSize() const { return m_size; }  // as declared, whatever the file says

  private:
    Size m_size;
    std::string m_id;
    std::string m_folder;
    std::string m_path;
    engine::RefPtr<engine::Texture> m_texture;
    bool m_using = false;
};
