<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" name="地面" tilewidth="176" tileheight="88" tilecount="2" columns="0">
 <tile id="0" type="石板甲"/>
 <tile id="1" type="卧石"/>
</tileset>
