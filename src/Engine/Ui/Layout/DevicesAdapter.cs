using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

public enum DeviceModel { Standard, NotchedPhone }

/// <summary>Keeps parts of a screen out of the notch of very wide displays. Each kind of display has its own places, used once at the start.</summary>
public sealed class DevicesAdapter : Component
{
    /// <summary>Wider displays than this have a notch.</summary>
    const float WidestStandard = 2.15f;

    public List<AdaptInfo> _adaptInfo = [];

    /// <summary>What the platform calls the machine.</summary>
    public static string DeviceName { get; set; } = "";

    /// <summary>Where one rectangle stands on one kind of display.</summary>
    public sealed class AdaptInfo
    {
        public RectTransform? rectTransform;
        public DeviceModel deviceModel;
        public Vector2 anchoredPosition, offsetMax, offsetMin;
        public UIFlow? gridLayoutGroup;
        public Vector2 spacing;

        internal void Apply()
        {
            if (!rectTransform.Exists()) return;
            rectTransform.AnchoredPosition = anchoredPosition;
            (rectTransform.OffsetMax, rectTransform.OffsetMin) = (offsetMax, offsetMin);
            if (gridLayoutGroup.Exists()) gridLayoutGroup.Spacing = spacing;
        }

        internal void Read()
        {
            if (!rectTransform.Exists()) return;
            anchoredPosition = rectTransform.AnchoredPosition;
            (offsetMax, offsetMin) = (rectTransform.OffsetMax, rectTransform.OffsetMin);
            if (gridLayoutGroup.Exists()) spacing = gridLayoutGroup.Spacing;
        }
    }

    internal static bool IsNotched =>
        DeviceName.Contains("Phone10,3") || DeviceName.Contains("Phone10,6") || Devices.ScreenSize.X / Devices.ScreenSize.Y > WidestStandard;

    public void SetNotchedPhoneInfo() => Of(DeviceModel.NotchedPhone).ForEach(info => info.Apply());

    public void SetStandardnfo() => Of(DeviceModel.Standard).ForEach(info => info.Apply());

    /// <summary>Takes the present places over, to prepare them by hand.</summary>
    public void ReadNotchedPhoneInfo() => Of(DeviceModel.NotchedPhone).ForEach(info => info.Read());

    public void ReadStandardnfo() => Of(DeviceModel.Standard).ForEach(info => info.Read());

    protected override void OnCreate()
    {
        if (IsNotched) SetNotchedPhoneInfo();
        else SetStandardnfo();
    }

    List<AdaptInfo> Of(DeviceModel model) => _adaptInfo.FindAll(info => info.deviceModel == model);
}
