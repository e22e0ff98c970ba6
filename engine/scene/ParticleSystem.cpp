/*
 * Simulates and draws particles described by an XML file. Loading reads the values first and then
 * checks them together. After that each update() emits new particles, ages and moves them, and
 * drops the dead; draw() rebuilds the quads from the survivors. A particle picks its random values
 * once, at birth, mostly as start values and changes per second, so later frames only add them up.
 * Positions are in the system's own space; for free particles draw() takes back the way the system
 * has moved meanwhile. One random generator serves all systems.
 */
#include "engine/scene/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"
#include "engine/files/Xml.h"
#include "engine/graphics/TextureCache.h"

namespace engine {
namespace {

constexpr int MAX_PARTICLES = 2000;
constexpr float TOLERANCE = 1e-4f;  // of a time that is summed up from frames

// Must not be 0, from which the shifts below never get away; seedRandom() therefore turns 0 into
// 1.
uint32_t randomState = 1;

// From −1 to 1.
float randomDeviation() {
    randomState ^= randomState << 13;
    randomState ^= randomState >> 17;
    randomState ^= randomState << 5;
    // Dropping 8 bits leaves 24, which a float holds exactly; 0 to 16777215 divided by 8388608
    // gives 0 to just under 2.
    return static_cast<float>(randomState >> 8) / static_cast<float>(1 << 23) - 1;
}

float toRadians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }
Point toDirection(float degrees) { return {std::cos(toRadians(degrees)), std::sin(toRadians(degrees))}; }

Color4F multiply(const Color4F& a, const Color4F& b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

// Reads numbers out of a definition, and remembers whether one was none.
class Reader {
  public:
    explicit Reader(const XmlElement& root) : m_root(root) {}

    float number(const XmlElement& element, const char* name, float fallback = 0) {
        const float value = element.getFloat(name, fallback);
        // One infinite or NaN value spoils the whole definition, so the caller can read everything
        // and ask isSound() once.
        m_sound = m_sound && std::isfinite(value);
        return value;
    }
    float number(const char* name, float fallback = 0) { return number(m_root, name, fallback); }
    Point point(const char* part, const char* x, const char* y) {
        const XmlElement element = m_root.getChild(part);
        return {number(element, x), number(element, y)};
    }
    template <class Value>
    void value(const char* part, Value& value) {
        const XmlElement element = m_root.getChild(part);
        value = {number(element, "mean"), number(element, "variance")};
    }
    template <class ColorValue>
    void color(const char* part, ColorValue& value) {
        const XmlElement element = m_root.getChild(part);
        value.mean = {number(element, "r", 1), number(element, "g", 1), number(element, "b", 1),
                      number(element, "a", 1)};
        value.variance = {number(element, "varianceR"), number(element, "varianceG"), number(element, "varianceB"),
                          number(element, "varianceA")};
    }
    bool isSound() const { return m_sound; }

  private:
    XmlElement m_root;
    bool m_sound = true;
};

Texture* loadTexture(const std::string& plist, const std::string& name) {
    const size_t slash = plist.rfind('/');
    // For "fx/a.plist" and "b.png" this is "fx/b.png"; when no such file exists, the name is tried
    // as it stands.
    const std::string beside = slash == std::string::npos ? name : plist.substr(0, slash + 1) + name;
    return TextureCache::getInstance().add(FileSystem::getInstance().exists(beside) ? beside : name);
}

}  // namespace

ParticleSystem::ParticleSystem() = default;

// Mean 10 and variance 2 give 8 to 12. Without variance no random number is used up.
float ParticleSystem::Value::pick() const { return variance == 0 ? mean : mean + variance * randomDeviation(); }

Color4F ParticleSystem::ColorValue::pick() const {
    const auto channel = [](float mean, float variance) {
        return std::clamp(variance == 0 ? mean : mean + variance * randomDeviation(), 0.0f, 1.0f);
    };
    return {channel(mean.r, variance.r), channel(mean.g, variance.g), channel(mean.b, variance.b),
            channel(mean.a, variance.a)};
}

void ParticleSystem::seedRandom(uint32_t seed) { randomState = seed ? seed : 1; }

RefPtr<ParticleSystem> ParticleSystem::create(const std::string& plist) {
    RefPtr<ParticleSystem> system = new ParticleSystem;
    return system->initWithFile(plist) ? system : nullptr;
}

bool ParticleSystem::initWithFile(const std::string& plist) {
    const auto text = FileSystem::getInstance().readText(plist);
    if (!text) {
        logError("%s is missing", plist.c_str());
        return false;
    }
    const XmlDocument document(*text, plist);
    const XmlElement root = document.getRoot();

    Reader read(root);
    // Any negative duration counts as endless in emit().
    m_duration = read.number("duration", ENDLESS);
    m_emissionRate = read.number("rate");
    m_maxParticles = root.getInt("max");
    m_radiusMode = root.getAttribute("mode") == "radius";
    m_positionType = root.getAttribute("position") == "relative" ? PositionType::Relative : PositionType::Free;
    setBlendFunc(root.getAttribute("blend") == "additive" ? BLEND_ADDITIVE : BLEND_NORMAL);
    m_sourcePosition = read.point("source", "x", "y");
    m_sourceVariance = read.point("source", "varianceX", "varianceY");
    m_gravity = read.point("gravity", "x", "y");
    read.value("life", m_life);
    read.value("angle", m_angle);
    read.value("speed", m_speed);
    read.value("radialAcceleration", m_radialAcceleration);
    read.value("tangentialAcceleration", m_tangentialAcceleration);
    read.value("startRadius", m_startRadius);
    read.value("endRadius", m_endRadius);
    read.value("rotatePerSecond", m_rotatePerSecond);
    read.value("startSize", m_startSize);
    read.value("endSize", m_endSize);
    // A missing end size means constant size, not shrinking to 0.
    m_keepsSize = !root.getChild("endSize");
    read.value("startSpin", m_startSpin);
    read.value("endSpin", m_endSpin);
    read.color("startColor", m_startColor);
    read.color("endColor", m_endColor);

    // NaN would slip through the comparisons, so isSound() has to catch it. Only the mean life is
    // checked here; createParticle() limits the single picks.
    if (root.getName() != "particles" || !read.isSound() || m_maxParticles < 1 || m_maxParticles > MAX_PARTICLES ||
        m_emissionRate < 0 || m_life.mean <= 0) {
        logError("%s describes no particles", plist.c_str());
        return false;
    }
    const std::string picture = root.getAttribute("texture");
    // Without a picture loading still succeeds, but draw() shows nothing until a texture is set.
    if (!picture.empty()) {
        setTexture(loadTexture(plist, picture));
        if (!m_texture) {
            logError("%s: its picture %s is missing or broken", plist.c_str(), picture.c_str());
            return false;
        }
    }
    m_particles.reserve(m_maxParticles);
    m_quads.reserve(m_maxParticles);
    return init();
}

void ParticleSystem::setTexture(Texture* texture) {
    m_texture = texture;
    // Particles already emitted keep the rectangle they copied at birth, yet are drawn with the
    // new texture.
    m_textureRect = {0, 0, 1, 1};
}

void ParticleSystem::setTexture(Texture* texture, const Rect& rect) {
    setTexture(texture);
    if (!texture) return;
    const Size& size = texture->getSize();
    m_textureRect = {rect.x / size.width, rect.y / size.height, rect.width / size.width, rect.height / size.height};
}

void ParticleSystem::restart() {
    m_active = true;
    m_elapsed = 0;
    m_emitCounter = 0;
    // Living particles vanish at once, whereas stopEmitting() lets them finish.
    m_particles.clear();
}

void ParticleSystem::stopEmitting() { m_active = false; }

void ParticleSystem::enter() {
    // Does nothing when the update is already scheduled, and schedules it anew after a cleanup().
    // On a node that is not running yet it starts paused, and Node::enter() resumes it.
    scheduleUpdate();
    Node::enter();
}

void ParticleSystem::update(float dt) {
    // Before the loop, so new particles are aged and moved by this frame too.
    if (m_active) emit(dt);
    size_t living = 0;
    for (Particle& particle : m_particles) {
        particle.life -= dt;
        if (particle.life <= 0) continue;
        move(particle, dt);
        updateParticle(particle, dt);
        // Closes gaps in place and keeps the order: of A, B, C with B dead, C moves to the second
        // slot and the size becomes 2.
        if (&particle != &m_particles[living]) m_particles[living] = particle;
        ++living;
    }
    m_particles.resize(living);
}

void ParticleSystem::emit(float dt) {
    const bool endless = m_duration < 0;
    // The last frame emits only for the time that is left: duration 1, elapsed 0.95 and dt 0.1
    // give 0.05.
    const float time = endless ? dt : std::min(dt, std::max(m_duration - m_elapsed, 0.0f));
    if (!endless) m_elapsed += dt;
    const auto room = static_cast<float>(m_maxParticles - getParticleCount());
    // What finds no room is never made up for.
    m_emitCounter = std::min(m_emitCounter + time * m_emissionRate, room + 1);
    // The fraction carries over: at rate 30 and 0.05 seconds the counter goes from 0 to 1.5, one
    // particle is born and 0.5 stays. With 2 places free and 5 due, the cap cuts 5 to 3; two are
    // born, and the 1 left over fills the next free place.
    for (; m_emitCounter >= 1 && getParticleCount() < m_maxParticles; --m_emitCounter) {
        m_particles.push_back(createParticle());
    }
    // Summed frames may end a hair short of the duration, which would cost a further frame.
    if (!endless && m_duration - m_elapsed < TOLERANCE) stopEmitting();
}

ParticleSystem::Particle ParticleSystem::createParticle() const {
    Particle particle;
    // Comes first, because changeTo() divides by it; the lower limit rules out a division by 0.
    particle.life = std::max(m_life.pick(), 0.001f);
    // Change per second: from 1 to 0 over a life of 2 seconds is -0.5.
    const auto changeTo = [&](float end, float start) { return (end - start) / particle.life; };

    const Affine place = getNodeToParentTransform();
    // The system's translation in its parent's space, whereas the position below is in the
    // system's own.
    particle.start = {place.tx, place.ty};
    particle.position = {Value{m_sourcePosition.x, m_sourceVariance.x}.pick(),
                         Value{m_sourcePosition.y, m_sourceVariance.y}.pick()};
    particle.textureRect = m_textureRect;

    particle.color = m_startColor.pick();
    const Color4F endColor = m_endColor.pick();
    particle.colorChange = {changeTo(endColor.r, particle.color.r), changeTo(endColor.g, particle.color.g),
                            changeTo(endColor.b, particle.color.b), changeTo(endColor.a, particle.color.a)};
    particle.size = std::max(m_startSize.pick(), 0.0f);
    particle.sizeChange = m_keepsSize ? 0 : changeTo(std::max(m_endSize.pick(), 0.0f), particle.size);
    particle.rotation = m_startSpin.pick();
    particle.rotationChange = changeTo(m_endSpin.pick(), particle.rotation);

    particle.angle = m_angle.pick();
    // Each mode fills only the motion fields that move() reads in it.
    if (m_radiusMode) {
        particle.anglePerSecond = m_rotatePerSecond.pick();
        particle.radius = m_startRadius.pick();
        particle.radiusChange = changeTo(m_endRadius.pick(), particle.radius);
        particle.position += toDirection(particle.angle) * particle.radius;
    } else {
        particle.velocity = toDirection(particle.angle) * m_speed.pick();
        particle.radialAcceleration = m_radialAcceleration.pick();
        particle.tangentialAcceleration = m_tangentialAcceleration.pick();
    }
    return particle;
}

void ParticleSystem::move(Particle& particle, float dt) const {
    if (m_radiusMode) {
        const Point before = toDirection(particle.angle) * particle.radius;
        particle.angle += particle.anglePerSecond * dt;
        particle.radius += particle.radiusChange * dt;
        // Adds the step between two points of the orbit, because the orbit's center, randomly
        // shifted at birth, is not stored.
        particle.position += toDirection(particle.angle) * particle.radius - before;
    } else {
        const Point way = particle.position - m_sourcePosition;
        const float distance = std::hypot(way.x, way.y);
        // Outwards means away from the source point without its variance. A particle exactly on it
        // has no direction, and dividing by 0 would spoil its position for good.
        const Point outwards = distance > 0 ? way * (1 / distance) : Point{};
        const Point sideways{-outwards.y, outwards.x};
        particle.velocity +=
            (m_gravity + outwards * particle.radialAcceleration + sideways * particle.tangentialAcceleration) * dt;
        particle.position += particle.velocity * dt;
    }
    particle.color.r += particle.colorChange.r * dt;
    particle.color.g += particle.colorChange.g * dt;
    particle.color.b += particle.colorChange.b * dt;
    particle.color.a += particle.colorChange.a * dt;
    particle.size = std::max(particle.size + particle.sizeChange * dt, 0.0f);
    particle.rotation += particle.rotationChange * dt;
}

void ParticleSystem::draw() {
    if (!m_texture || m_particles.empty()) return;
    // A free particle stays in the space of the parent, so the way the system went since is taken back.
    const Affine place = getNodeToParentTransform();
    const float determinant = place.a * place.d - place.b * place.c;
    // A scale of 0 cannot be inverted; the particles then get no correction.
    const bool free = m_positionType == PositionType::Free && determinant != 0;

    const Color4F tint = getDisplayColor();
    m_quads.clear();
    for (const Particle& particle : m_particles) {
        Point center = particle.position;
        if (free) {
            const Point back = particle.start - Point{place.tx, place.ty};
            // Uses the inverse of the rotation and scale part, because the node's transform still
            // applies to the result. At scale 2, a system gone from x 100 to 140 gives a shift of
            // -20, which shows as -40. Turning or scaling the system still affects its free
            // particles.
            center += {(place.d * back.x - place.c * back.y) / determinant,
                       (place.a * back.y - place.b * back.x) / determinant};
        }
        // Rotation is clockwise, hence the minus; half the size, as the quad extends both ways
        // from its center.
        const Point right = toDirection(-particle.rotation) * (particle.size / 2);
        const Point up{-right.y, right.x};
        const Rect& rect = particle.textureRect;
        TexturedVertex* quad = m_quads.add();
        for (int i = 0; i < 4; ++i) {
            const Point corner = center + right * ((i & 1) ? 1 : -1) + up * ((i & 2) ? 1 : -1);
            quad[i] = {
                corner.x, corner.y, rect.x + ((i & 1) ? rect.width : 0), rect.y + ((i & 2) ? 0 : rect.height), {}};
        }
        // Qualified, because the inherited member setColor() hides the free function.
        engine::setColor(quad, multiply(particle.color, tint));
    }
    m_quads.draw(*m_texture, getBlendFunc());
}

}  // namespace engine
