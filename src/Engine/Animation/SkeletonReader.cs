using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// Reads skeletons: <code>
/// { "bones": { "hips": { "at": [0, 120] }, "body": { "on": "hips", "at": [0, 20], "angle": 2, "scale": 1 } },
///   "pictures": { "dress": { "bone": "body", "sprite": "ilvie/dress", "at": [0, 30], "angle": 0, "scale": 1, "color": "#ffffff", "additive": false } },
///   "skins": { "winter": { "hat": "ilvie/hat-winter" } },
///   "animations": { "idle": { "wrap": "loop", "length": 2, "tracks": { "body": { "angle": [[0, 0], [1, 3], [2, 0]] } } } } }
/// </code>
/// Pictures stand from back to front. Animations are clips: of bones they move "position", "x", "y", "angle", "scale",
/// "scaleX" and "scaleY", counted from the rest pose; of pictures they set "sprite", "color" and "alpha",
/// and with "gleam" they let a streak of light run over it, from 0 to 1: nothing else of the picture shows then.
/// The name of another animation in place of a clip makes this one the same.
/// </summary>
public static class SkeletonReader
{
    internal static SkeletonData Read(AssetFile file) =>
        Read(file.ReadText(), file.Name, path => (Sprite?)Assets.Resolve(typeof(Sprite), path, file.Package), file.Package);

    public static SkeletonData Read(string json, string name, Func<string, Sprite?> findSprite, AssetPackage? package = null)
    {
        try
        {
            return new Reading(name, findSprite, package).Read(JObject.Parse(json));
        }
        catch (Exception e) when (e is JsonException or InvalidCastException or ArgumentException or NullReferenceException)
        {
            throw new FormatException($"Skeleton {name}: {e.Message}", e);
        }
    }

    private sealed class Reading(string name, Func<string, Sprite?> findSprite, AssetPackage? package)
    {
        private readonly List<string> _bones = [];
        private readonly List<string> _pictures = [];

        public SkeletonData Read(JObject json)
        {
            var bones = (JObject)json["bones"]!;
            var pictures = json["pictures"] as JObject ?? [];
            var skins = json["skins"] as JObject ?? [];
            var animations = json["animations"] as JObject ?? [];
            var allBones = bones.Properties().Select(p => ReadBone(p.Name, p.Value)).ToArray();
            _pictures.AddRange(pictures.Properties().Select(p => p.Name));
            var clips = animations.Properties().Select(p => Bind(ClipReader.Read(FindClip(animations, p.Value), p.Name, package))).ToArray();
            return new SkeletonData
            {
                Name = name,
                Bones = allBones,
                Setup = [.. bones.Properties().Select(p => ReadPose(p.Value))],
                Pictures = [.. pictures.Properties().Select(p => ReadPicture(p.Name, p.Value))],
                Looks = [.. pictures.Properties().Select(p => ReadLook(p.Value))],
                SkinPictures = skins.Properties().ToDictionary(
                    skin => skin.Name,
                    skin => ((JObject)skin.Value).Properties().ToDictionary(p => IndexOf(_pictures, p.Name, "picture"), p => FindSprite((string?)p.Value))),
                Animations = [.. clips.Select(c => c.Clip)],
                Clips = clips.ToDictionary(c => c.Clip.Name),
            };
        }

        private JObject FindClip(JObject animations, JToken clip) => clip.Type == JTokenType.String
            ? animations[(string)clip!] as JObject ?? throw new FormatException($"Skeleton {name}: there is no animation {clip}.")
            : (JObject)clip;

        private Bone ReadBone(string bone, JToken json)
        {
            int parent = (string?)json["on"] is { } on ? IndexOf(_bones, on, "bone before it named") : -1;
            _bones.Add(bone);
            return new Bone(bone, parent);
        }

        private static BonePose ReadPose(JToken json) =>
            new() { Position = ReadVector(json["at"], 0), Angle = (float?)json["angle"] ?? 0, Scale = ReadVector(json["scale"], 1) };

        private BonePicture ReadPicture(string picture, JToken json) =>
            new(picture, IndexOf(_bones, (string?)json["bone"] ?? picture, "bone"), ReadPose(json).ToMatrix(), (bool?)json["additive"] ?? false);

        private PictureLook ReadLook(JToken json) => new()
        {
            Sprite = FindSprite((string?)json["sprite"]),
            Color = (string?)json["color"] is { } color ? Color.Parse(color).ToVector() : Vector4.One,
        };

        private SkeletonClip Bind(Clip clip)
        {
            var bones = new List<(ClipTrack, int, BoneMember)>();
            var pictures = new List<(ClipTrack, int, LookMember, Sprite?[])>();
            foreach (var track in clip.Tracks)
            {
                if (track.Member is "sprite" or "color" or "alpha" or "gleam")
                {
                    var member = ClipReader.ParseEnum<LookMember>(track.Member, $"Skeleton {name}, {clip}");
                    pictures.Add((track, IndexOf(_pictures, track.Part, "picture"), member, member == LookMember.Sprite ? [.. track.Texts.Select(FindSprite)] : []));
                }
                else
                {
                    bones.Add((track, IndexOf(_bones, track.Part, "bone"), ClipReader.ParseEnum<BoneMember>(track.Member, $"Skeleton {name}, {clip}")));
                }
            }
            return new SkeletonClip(clip, [.. bones], [.. pictures]);
        }

        private Sprite? FindSprite(string? path) =>
            string.IsNullOrEmpty(path) ? null : findSprite(path) ?? throw new FormatException($"Skeleton {name}: there is no picture {path}.");

        private int IndexOf(List<string> names, string wanted, string kind) =>
            names.IndexOf(wanted) is var index and >= 0 ? index : throw new FormatException($"Skeleton {name}: there is no {kind} {wanted}.");

        /// <summary>[x, y], or one number for both.</summary>
        private static Vector2 ReadVector(JToken? json, float otherwise) => json switch
        {
            null => new Vector2(otherwise),
            JArray pair => new Vector2((float)pair[0]!, (float)pair[1]!),
            _ => new Vector2((float)json),
        };
    }
}
