namespace Client;

// What other editions add to the windows for letters: decorations alone.
public partial class UINewMail_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UIMailEnclosure_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public partial class UIMessage_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
