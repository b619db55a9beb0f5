/*
 * Formats countdowns, sets layers through a scene tree, and makes lowercase hex digests and
 * identifiers.
 */
using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;
using Quill.Common;

namespace tern.Game;

public static class SUtil
{
    /// <summary>A countdown without its whole days.</summary>
    public static string FormatCountdown(int aSeconds)
    {
        var span = TimeSpan.FromSeconds(aSeconds);
        // Takes the hours part, not the total: 90000 seconds, or 25 hours, show as 01:00:00, and
        // 3599 as 59:59.
        return span.TotalHours >= 1 ? span.ToString(@"hh\:mm\:ss") : span.ToString(@"mm\:ss");
    }

    public static void SetLayer(SceneObject aObject, string aName)
    {
        aObject.Layer = aName;
        // An inactive child keeps its layer, and so does everything below it.
        foreach (var child in aObject.Children)
            if (child.ActiveSelf) SetLayer(child, aName);
    }

    public static string ToMD5(IMessage aProtoMessage) => ToMD5(aProtoMessage.ToByteArray());

    public static string ToMD5(string aMessage) => ToMD5(Encoding.UTF8.GetBytes(aMessage));

    public static string ToMD5(byte[] aData) => Convert.ToHexStringLower(MD5.HashData(aData));

    public static string GUID() => Guid.NewGuid().ToString("N");
}
