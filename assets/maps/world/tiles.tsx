<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="world" tilewidth="16" tileheight="16" tilecount="28" columns="0">
 <grid orientation="orthogonal" width="1" height="1"/>
 <tile id="0" type="关外">
  <image width="16" height="16" source="关外.xpm"/>
 </tile>
 <tile id="1" type="草原">
  <image width="16" height="16" source="草原.xpm"/>
 </tile>
 <tile id="2" type="漠北">
  <image width="16" height="16" source="漠北.xpm"/>
 </tile>
 <tile id="3" type="关中">
  <image width="16" height="16" source="关中.xpm"/>
 </tile>
 <tile id="4" type="中原">
  <image width="16" height="16" source="中原.xpm"/>
 </tile>
 <tile id="5" type="雪原">
  <image width="16" height="16" source="雪原.xpm"/>
 </tile>
 <tile id="6" type="江南">
  <image width="16" height="16" source="江南.xpm"/>
 </tile>
 <tile id="7" type="海岛">
  <image width="16" height="16" source="海岛.xpm"/>
 </tile>
 <tile id="8" type="西蜀">
  <image width="16" height="16" source="西蜀.xpm"/>
 </tile>
 <tile id="9" type="九黎">
  <image width="16" height="16" source="九黎.xpm"/>
 </tile>
 <tile id="10" type="广野原">
  <image width="16" height="16" source="广野原.xpm"/>
 </tile>
 <tile id="11" type="北荒">
  <image width="16" height="16" source="北荒.xpm"/>
 </tile>
 <tile id="12" type="北原">
  <image width="16" height="16" source="北原.xpm"/>
 </tile>
 <tile id="13" type="浅水">
  <image width="16" height="16" source="浅水.xpm"/>
 </tile>
 <tile id="14" type="深水">
  <image width="16" height="16" source="深水.xpm"/>
 </tile>
 <tile id="15" type="沼泽">
  <image width="16" height="16" source="沼泽.xpm"/>
 </tile>
 <tile id="16" type="山">
  <image width="16" height="16" source="山.xpm"/>
 </tile>
 <tile id="17" type="树">
  <image width="16" height="16" source="树.xpm"/>
 </tile>
 <tile id="18" type="竹">
  <image width="16" height="16" source="竹.xpm"/>
 </tile>
 <tile id="19" type="墙">
  <image width="16" height="16" source="墙.xpm"/>
 </tile>
 <tile id="20" type="农舍">
  <image width="16" height="16" source="农舍.xpm"/>
 </tile>
 <tile id="21" type="残垣">
  <image width="16" height="16" source="残垣.xpm"/>
 </tile>
 <tile id="22" type="路">
  <image width="16" height="16" source="路.xpm"/>
 </tile>
 <tile id="23" type="田">
  <image width="16" height="16" source="田.xpm"/>
 </tile>
 <tile id="24" type="滩">
  <image width="16" height="16" source="滩.xpm"/>
 </tile>
 <tile id="25" type="桥">
  <image width="16" height="16" source="桥.xpm"/>
 </tile>
 <tile id="26" type="荷叶">
  <image width="16" height="16" source="荷叶.xpm"/>
 </tile>
 <tile id="27" type="无事件">
  <image width="16" height="16" source="无事件.xpm"/>
 </tile>
</tileset>
