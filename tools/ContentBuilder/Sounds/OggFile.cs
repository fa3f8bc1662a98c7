/*
 * Encodes two sides of samples as Ogg Vorbis and leaves the stream open for its caller. The
 * headers go out first, then the sound in portions; WritePackets takes finished packets from the
 * encoder, and WritePages writes the pages they fill.
 */
using OggVorbisEncoder;

namespace ContentBuilder.Sounds;

public static class OggFile
{
    private const float Quality = 0.5f;
    private const int Portion = 1024;

    /// <summary>Decoders drop the first samples, which only prepare the next ones.</summary>
    private const int Dropped = 1024;

    /// <param name="loops">The end leads over to the beginning.</param>
    public static void Write(float[][] sound, bool loops, Stream file)
    {
        // Builds new arrays, so the caller's stay as they are. A loop needs at least 1024 samples
        // a side, or the range throws.
        sound = [.. sound.Select(side => (float[])[.. loops ? side[^Dropped..] : new float[Dropped], .. side])];
        var info = VorbisInfo.InitVariableBitRate(2, Synthesizer.Rate, Quality);
        var stream = new OggStream(1);
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        // Forced out although the page isn't full, because Vorbis wants its sound to begin on a
        // new page.
        WritePages(force: true);

        var encoder = ProcessingState.Create(info);
        for (var at = 0; at < sound[0].Length; at += Portion)
        {
            encoder.WriteData(sound, Math.Min(Portion, sound[0].Length - at), at);
            WritePackets();
        }
        // Makes the encoder give up what it still holds, so the packets must be fetched once more.
        encoder.WriteEndOfStream();
        WritePackets();
        WritePages(force: true);

        void WritePackets()
        {
            while (!stream.Finished && encoder.PacketOut(out var packet))
            {
                stream.PacketIn(packet);
                WritePages(force: false);
            }
        }

        void WritePages(bool force)
        {
            while (stream.PageOut(out var page, force))
            {
                file.Write(page.Header);
                file.Write(page.Body);
            }
        }
    }
}
