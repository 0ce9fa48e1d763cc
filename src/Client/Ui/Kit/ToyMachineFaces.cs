/*
 * Draws a cabinet, a reel's paper and a wind-up key as separate sprites; cabinet and key share the
 * metal face that Brass makes. Cabinet and key are painted from back to front, and several pieces
 * reach under later ones to hide their ends, so the order of the calls matters. The cabinet is
 * laid out mostly in fixed units, while the wings of the key scale with its height.
 */
using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

// The parts of the toy machine: red tin, brass and paper.

/// <summary>A gabled case on two feet, with a brass frame for the reels.</summary>
sealed record CabinetFace : Sprite
{
    /// <summary>
    /// The frame runs from 340 to 808 below the area's top whatever its height, so the area has to
    /// be taller than that.
    /// </summary>
    const float foot = 40, gable = 296, frameTop = 340, frameHeight = 468, frameInset = 50;

    public override float Margin => 40;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        var tin = Tone.Red;
        var body = area with { Top = area.Top + gable - 40, Bottom = area.Bottom - foot };
        // Both feet are 140 wide and stand 70 in from their side. They are 80 tall, and the body
        // drawn later covers the upper 40.
        foreach (float left in new[] { area.Left + 70, area.Right - 210 })
            Brass(14).Draw(canvas, SKRect.Create(left, area.Bottom - 2 * foot, 140, 2 * foot));
        // Reaches 120 below the body's top, so that the body hides the head's lower cut corners,
        // which are 84.
        var head = new SKRect(area.Left + 50, area.Top + 34, area.Right - 50, body.Top + 120);
        new RaisedFace(tin.Top, tin.Bottom, tin.Edge, 84, 84, .1f).Draw(canvas, head);
        new RaisedFace(tin.Bottom, tin.Side, tin.Edge, 56, 56, .08f).Draw(canvas, body);
        new FillFace(tin.Side, tin.Side, 20, Gloss: 0).Draw(canvas, new(body.Left + 56, body.Top + 14, body.Right - 56, body.Top + 66));

        var frame = SKRect.Create(area.Left + frameInset, area.Top + frameTop, area.Width - 2 * frameInset, frameHeight);
        Brass(30).Draw(canvas, frame);
        canvas.Fill(Brush.Cut(frame.Grow(-18), 8), Colors.Outline);
        for (int rivet = 0; rivet < 11; rivet++)
        {
            // Eleven rivets make ten gaps, so dividing by 10 puts the first and last exactly on
            // the two ends. Both have even numbers and are gold.
            var place = new SKPoint(float.Lerp(body.Left + 90, body.Right - 90, rivet / 10f), body.Bottom - 34);
            canvas.Fill(Brush.Diamond(place, 20, 20, 2), rivet % 2 == 0 ? Filling.Gold.Top : Colors.Cream);
        }
    }

    public static RaisedFace Brass(float cut) => new(Filling.Gold.Top, Filling.Gold.Bottom, Tone.Yellow.Edge, cut, cut, .2f);
}

/// <summary>The paper of a reel, darker where it bends away.</summary>
sealed record DrumFace : Sprite
{
    public override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paper = Brush.Cut(area, 0);
        // The close pairs of stops, .295 with .3 and .7 with .705, make sharp edges around the
        // bright middle; the wider gaps shade softly.
        canvas.Shade(paper, area, stroke: 0,
            (0, Colors.Deep), (.2f, Colors.Line), (.295f, Colors.Quiet), (.3f, Colors.Cream),
            (.7f, Colors.Sentence), (.705f, Colors.Quiet), (.8f, Colors.Line), (1, Colors.Deep));
    }
}

/// <summary>Two pierced wings on a shaft that ends at the right edge.</summary>
sealed record WindUpKeyFace : Sprite
{
    public override float Margin => 38;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        // Two wings of 46% leave a gap of 8% of the height between them.
        float wing = area.Height * .46f;
        // Starts under the wings, which are drawn over its left end.
        CabinetFace.Brass(4).Draw(canvas, new(area.Left + wing / 2, area.MidY - 18, area.Right, area.MidY + 18));
        foreach (float top in new[] { area.Top, area.Bottom - wing })
        {
            var blade = SKRect.Create(area.Left, top, wing * .86f, wing);
            CabinetFace.Brass(30).Draw(canvas, blade);
            canvas.Fill(Brush.Cut(blade.Grow(-30), 12), Colors.Outline);
        }
        // The hub is centred on the blades: .16 + .54 / 2 = .43, half of their width of .86. It
        // bridges the gap between them.
        CabinetFace.Brass(12).Draw(canvas, SKRect.Create(area.Left + wing * .16f, area.MidY - 26, wing * .54f, 52));
    }
}
